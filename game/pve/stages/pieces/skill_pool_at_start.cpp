/*
 * Opens the choice of cards on the first valid touch.
 */
#include "game/pve/stages/pieces/skill_pool_at_start.h"

#include "engine/physics/collider.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"

namespace Varnholt {

void SkillPoolAtStart::OnContactStay(Collider& other) {
  // The flag is exchanged last, so a touch that fails the other tests does not use up the offer.
  if (other.node->tag != "Player" || !BattleController::IsGamePlaying() || std::exchange(hasTriggered, true)) return;
  BattleUIManager::instance->ShowChooseMultipleSkill(numSkillAtStart, isOnlyMythicCard);
  Destroy(node);
}

}  // namespace Varnholt
