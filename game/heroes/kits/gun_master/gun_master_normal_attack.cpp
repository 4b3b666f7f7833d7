/*
 * Starts the hero's ordinary attack, marks him as attacking, and after timeEnableAttackCollider
 * seconds tells the attack logic that the attack is over.
 */
#include "game/heroes/kits/gun_master/gun_master_normal_attack.h"

#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void GunMasterNormalAttack::UseSkill() {
  BaseHeroSkill::UseSkill();
  StartRoutine(Show());
}

Routine GunMasterNormalAttack::Show() {
  baseHeroOwner->NormalAttack();
  baseHeroOwner->SetIsAttacking(true);
  co_await Seconds(timeEnableAttackCollider);
  GetCharacterAttackLogic().EndAttack();
}

}  // namespace Varnholt
