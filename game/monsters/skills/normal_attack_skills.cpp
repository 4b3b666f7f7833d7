/*
 * Starts the monster's ordinary attack as a skill: both versions call NormalAttack after the base
 * class's UseSkill and HoldMonster(false), and differ in how the attack is ended.
 */
#include "game/monsters/skills/normal_attack_skills.h"

#include "game/monsters/base_monster.h"

namespace Varnholt {

void MonsterNormalAttackSkill::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  HoldMonster(false);
  monster->NormalAttack();
  // NormalAttack may already have ended the use, and then no return to idle is left to plan.
  if (isAutoReturnIdle && IsInUse()) ReturnIdleDelay(monster->timeWaitCallEndAttack);
}

bool BossNormalAttackSkill::IsSkillReady() const { return cooldownCounter <= 0 && !monster->IsAttacking(); }

void BossNormalAttackSkill::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  HoldMonster(false);
  monster->NormalAttack();
  monster->EndAttackDelay(monster->timeWaitCallEndAttack, nullptr);
}

}  // namespace Varnholt
