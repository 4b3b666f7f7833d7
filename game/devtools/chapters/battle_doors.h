#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class InputField;
}  // namespace Engine

namespace Varnholt {

/// Ways into a battle that players don't have: the one for testers, and a raid on anybody by name.
class BattleDoors : public Component {
public:
  void OnStart() override;

private:
  void StartCheatBattle();
  void StartPvpWithUser();

  Ref<Button> cheatBtn, btnStartPvpWithUser;
  Ref<InputField> startPvpNickNameInputField;
  FIELDS(BattleDoors, cheatBtn, btnStartPvpWithUser, startPvpNickNameInputField)
};

}  // namespace Varnholt
