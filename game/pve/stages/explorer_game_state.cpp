/*
 * Chooses how the stage is won and, where monsters decide it, watches them. InitState looks for
 * buildings that count towards the total damage: if there are some, the battle ends by clearing
 * them, otherwise WatchMonsters runs. That routine adds up the tallies of all managers in each
 * frame, keeps the objective text current, and calls the end.
 */
#include "game/pve/stages/explorer_game_state.h"

#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/buildings/base_building.h"
#include "game/core/texts/localization_manager.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"

namespace Varnholt {

Task<> ExplorerGameState::InitState() {
  co_await PVEGameState::InitState();
  CancelWhenGone();
  if (auto* bar = BattleProgressUI::Current()) bar->ToggleTopUIs(true, true, false);
  if (std::ranges::none_of(node->GetAllInChildren<BaseBuilding>(), &BaseBuilding::isCalculateToTotalDamage))
    co_return void(StartRoutine(WatchMonsters()));
  BattleController::instance->endGameByClearBuildings = true;
  if (auto* bar = BattleProgressUI::Current()) bar->SetTextObjective("");
}

/// So that nobody has to search the map for it.
static void CallStraggler(BaseMonster& monster) {
  monster.SetAlwaysChase();
  if (!monster.IsInAttackState() && !monster.IsInFollowTargetState()) monster.ForceFollowCharacter();
}

/// An empty field ends the stage only when nobody is still to come.
Routine ExplorerGameState::WatchMonsters() {
  const std::vector<SpawnGroupManager*> found = node->GetAllInChildren<SpawnGroupManager>();
  const std::vector<Ref<SpawnGroupManager>> managers(found.begin(), found.end());
  // The count is never -1, so the first pass writes the text even when nobody has died yet.
  for (int shown = -1;; co_await NextFrame()) {
    BaseSpawnGroup::Tally tally;
    for (const Ref<SpawnGroupManager>& manager : managers) tally += manager->GetTally();
    if (auto* bar = BattleProgressUI::Current(); bar && std::exchange(shown, tally.gone) != tally.gone)
      bar->SetTextObjective(Localized("BATTLE_OBJECTIVE_MONSTERS", {tally.gone, tally.all}));
    if (!BattleController::IsGamePlaying()) continue;
    if (BattleController::IsNewEndGame()) co_return;
    // With 18 of 20 monsters come, the battle goes on even if the field is empty.
    if (tally.come < tally.all) continue;
    BattleController& battle = *BattleController::instance;
    // The old value of the flag makes this a single call to those left, in the first frame after
    // the last has come.
    if (!std::exchange(battle.endGameByClearMonsters, true))
      for (const Ref<BaseMonster>& monster : battle.listMonsters)
        if (monster) CallStraggler(*monster);
    // Both must hold: the tally covers the managers' monsters, the list whoever else is still on
    // the field.
    if (tally.gone == tally.all && battle.listMonsters.empty()) battle.CallEndGame();
  }
}

}  // namespace Varnholt
