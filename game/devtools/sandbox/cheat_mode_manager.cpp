/*
 * Runs the start of the sandbox battle as one coroutine: it builds the navigation surface, puts up
 * the cheat UI, enters the playing state and, after a pause, places the squad and ends the fade.
 * ShowSquad goes along with that last call as its callback. The DevTools hooks at the end reach
 * the same UI through the singleton, and do nothing where no sandbox stands.
 */
#include "game/devtools/sandbox/cheat_mode_manager.h"

#include "engine/navigation/navigation.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/devtools/hooks.h"
#include "game/devtools/sandbox/cheat_mode_ui.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

constexpr int delayBeforeCurtain = 1000;  // milliseconds

CheatModeUI* CheatModeManager::GetCheatModeUI() const { return _cheatModeUI.Get(); }

CharacterGroupController* CheatModeManager::GetCharacterGroupController() const {
  return CharacterGroupController::instance.Get();
}

Task<> CheatModeManager::Begin() {
  Get<NavSurface>()->Build();
  _cheatModeUI = Copy(cheatModeUIPrefab, BattleUIManager::instance->SpecifyUI());
  // DevTools::LoadListSkillHero drops its list while there is no panel, so heroes who came before
  // this point get their buttons here.
  _cheatModeUI->LoadListSkillHero(BattleController::ListHeroesAll());  // those who were faster
  BattleController::instance->ChangeGameState(BattleState::PLAYING);
  BattleProgressUI& progress = *BattleUIManager::instance->GetBattleProgressUI();
  progress.Show();
  progress.ToggleTopUIs(false, false, false);
  co_await Delay(delayBeforeCurtain);
  // The scene may have been left during the delay, and startPos must not be read from a manager
  // that is gone.
  if (!IsAlive()) co_return;
  GetCharacterGroupController()->SetStartPos(startPos);
  TransitionFX::Instance()->EndFade({this, &CheatModeManager::ShowSquad});
}

void CheatModeManager::ShowSquad() {
  CharacterGroupController& squad = *GetCharacterGroupController();
  squad.CheckAndShowAllHero();
  squad.ToggleAttackChecker(true);
  squad.SetAgentState(true);
}

bool DevTools::IsSandbox() { return CheatModeManager::Exists(); }

void DevTools::LoadListSkillHero(const std::vector<Ref<BaseHeroController>>& heroes) {
  // The manager exists before its panel does, because Begin makes the panel; both have to be
  // checked.
  CheatModeUI* panel = IsSandbox() ? CheatModeManager::Instance()->GetCheatModeUI() : nullptr;
  if (panel) panel->LoadListSkillHero(heroes);
}

}  // namespace Varnholt
