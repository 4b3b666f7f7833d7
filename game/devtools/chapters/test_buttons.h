#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Asks for an opponent, whom the next raid finds; goes nowhere.
class BtnTestBattleScene : public Component {
public:
  Task<> StartBattle();

private:
  FIELDS(BtnTestBattleScene)
  METHODS(BtnTestBattleScene, StartBattle)
};

/// Replaces all scenes, behind the curtain.
class BtnTestLoadScene : public Component {
public:
  void LoadScene();

private:
  std::string sceneName;
  FIELDS(BtnTestLoadScene, sceneName)
  METHODS(BtnTestLoadScene, LoadScene)
};

/// Marks the button that opens the list of opponents.
class BtnShowAllUsers : public Component {
  FIELDS(BtnShowAllUsers)
};

}  // namespace Varnholt
