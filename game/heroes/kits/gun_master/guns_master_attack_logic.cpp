/*
 * Turns the level of the signature attack into maxTarget and gives typed access to the owner.
 */
#include "game/heroes/kits/gun_master/guns_master_attack_logic.h"

#include "game/heroes/kits/gun_master/gun_master_hero_controller.h"

namespace Varnholt {

GunMasterHeroController* GunsMasterAttackLogic::GunsMasterOwner() const {
  return dynamic_cast<GunMasterHeroController*>(owner.Get());
}

void GunsMasterAttackLogic::UnlockSignatureAttackEpic(int level) {
  // Level 3 gives 4; a level outside the range gives 2, as level 1 does.
  maxTarget = level >= 1 && level <= 3 ? level + 1 : 2;
}

}  // namespace Varnholt
