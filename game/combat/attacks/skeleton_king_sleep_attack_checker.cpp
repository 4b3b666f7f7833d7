/*
 * Switches its zone's collider on once the battle is playing, and the whole zone off when
 * something with the boss's target tag enters.
 */
#include "game/combat/attacks/skeleton_king_sleep_attack_checker.h"

#include "game/battle/battle_controller.h"
#include "game/bosses/griffin/griffin_controller.h"
#include "game/combat/attacks/character_attack_logic.h"

namespace Varnholt {

Routine SkeletonKingSleepAttackChecker::WatchWhenPlaying() {
  co_await Until(BattleController::IsGamePlaying);
  Get<Collider>()->SetEnabled(true);
}

void SkeletonKingSleepAttackChecker::OnContactEnter(Collider& other) {
  // Asked again, as the game may have stopped playing since the collider was switched on.
  if (!BattleController::IsGamePlaying() || !bossController) return;
  if (other.node->tag == bossController->characterAttackLogic->targetTag) node->SetActive(false);
}

}  // namespace Varnholt
