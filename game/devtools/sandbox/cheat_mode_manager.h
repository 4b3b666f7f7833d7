#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Varnholt {

class CharacterGroupController;
class CheatModeUI;

/// Begins the battle in which developers try out heroes, monsters and buildings. While it stands, heroes hardly die.
class CheatModeManager : public Singleton<CheatModeManager> {
public:
  /// None until the battle shows it.
  CheatModeUI* GetCheatModeUI() const;
  CharacterGroupController* GetCharacterGroupController() const;

  void OnStart() override { Begin(); }

private:
  Task<> Begin();
  void ShowSquad();

  Ref<CheatModeUI> cheatModeUIPrefab;
  Vec3 startPos{0};  // of the squad
  FIELDS(CheatModeManager, cheatModeUIPrefab, startPos)

  Ref<CheatModeUI> _cheatModeUI;
};

}  // namespace Varnholt
