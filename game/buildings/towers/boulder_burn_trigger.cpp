/*
 * Accepts only a collider that is tagged Player and has a hero controller; otherwise the target is
 * null and the answer false.
 */
#include "game/buildings/towers/boulder_burn_trigger.h"

#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

bool BoulderBurnTrigger::CheckHitCondition(Collider& other, IDamageable*& target) const {
  static const Tag player = "Player";
  target = other.node->tag == player ? other.Get<BaseHeroController>() : nullptr;
  return target;
}

}  // namespace Varnholt
