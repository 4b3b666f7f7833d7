/*
 * Puts the shield skills of the boss ahead of its ordinary behaviour. A hit may queue the block
 * and a throw may queue the next throw; each frame starts one of them if the boss is free, and
 * otherwise leaves the frame to MeleeBoss.
 */
#include "game/bosses/sand_blader/sand_blader_boss.h"

#include "game/bosses/sand_blader/sand_blader_shield_block_skill.h"
#include "game/bosses/sand_blader/shield_boomerang_skills.h"
#include "game/monsters/animation/sand_blader_animator_controller.h"

namespace Varnholt {

SandBladerBoss& SandBladerBossOf(const BaseSimpleMonsterSkill& skill) {
  return dynamic_cast<SandBladerBoss&>(*skill.monster);
}

SandBladerAnimatorController& SandBladerBoss::AnimatorControl() const { return *Get<SandBladerAnimatorController>(); }

void SandBladerBoss::OnFrame() {
  if (Get<ShieldHolderController>()->IsBlocking() || UseQueuedSkill()) return;
  MeleeBoss::OnFrame();
}

bool SandBladerBoss::UseQueuedSkill() {
  if (IsBusy() || _isThrowingShield || isImmortal || !HasTarget() || !CanThink()) return false;
  // The block goes first and is cleared as it starts. The boomerang flag stays, because that skill
  // sets it anew in UseSkill.
  if (std::exchange(_isUsingShieldBlock, false))
    shieldBlockSkill->UseSkill();
  else if (_isUsingShieldBoomerang)
    shieldBoomerangSkill->UseSkill();
  else
    return false;
  return true;
}

void SandBladerBoss::TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                                bool deadKnockBack, DamageData damageData) {
  MeleeBoss::TakeDamage(damage, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
  // Once queued, the block is not rolled for again, so a later hit cannot cancel it.
  if (!_isUsingShieldBlock) _isUsingShieldBlock = shieldBlockSkill->IsDue();
}

}  // namespace Varnholt
