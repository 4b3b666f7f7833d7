/*
 * Takes damage as the base building does, then plays the hit animation even when the base call
 * returns false. The base's answer is passed on unchanged, and a tower without an animator just
 * skips the animation.
 */
#include "game/buildings/towers/main_defender_tower.h"

#include "engine/animation/animator.h"

namespace Varnholt {

bool MainDefenderTower::CheckTakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                                        bool applyKnockBack, bool deadKnockBack, DamageData damageData) {
  const bool isHurt = BaseBuilding::CheckTakeDamage(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack,
                                                    std::move(damageData));
  if (animator) animator->SetTrigger(GetHit);
  return isHurt;
}

}  // namespace Varnholt
