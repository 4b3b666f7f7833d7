/*
 * Makes an arrow through the base and, if it is a splitting one, sets its pieces, their angle and
 * the distance; other kinds come back unchanged.
 */
#include "game/monsters/bones/sha_man.h"

#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/projectiles/spread_arrow_attack_box.h"

namespace Varnholt {

ArrowAttackBox* ShaMan::SpawnSplittingArrow(Vec3 direction, int pieces, float angle) {
  ArrowAttackBox* arrow = RangedBoneMonster::SpawnArrow(direction);
  if (auto* splitting = dynamic_cast<SpreadArrowAttackBox*>(arrow))
    splitting->SetFollowByDistance(splitting->rateDmg, pieces, angle, characterAttackLogic->GetAttackRange());
  return arrow;
}

}  // namespace Varnholt
