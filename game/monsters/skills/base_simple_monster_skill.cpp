#include "game/monsters/skills/base_simple_monster_skill.h"

#include "engine/time/clock.h"
#include "game/combat/attacks/attack_data.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/reactions/monster_knockback_component.h"

namespace Varnholt {

void BaseSimpleMonsterSkill::OnWake() { monster = node->GetInParents<BaseMonster>(); }

void BaseSimpleMonsterSkill::OnFrame() {
  if (!IsSkillReady() && !monster->isPauseSkillCooldown)
    cooldownCounter = std::max(cooldownCounter - Time::Frame(), 0.0f);
}

void BaseSimpleMonsterSkill::SetData(const SkillData& data) {
  skillData = data;
  cooldown = cooldownCounter = data.timeCountdown;
}

void BaseSimpleMonsterSkill::InstantReadyDelay(float seconds) { After("InstantReady", seconds); }

void BaseSimpleMonsterSkill::HoldMonster(bool isHeld) {
  monster->isPauseSkillCooldown = isHeld;
  if (monster->knockbackComponent) monster->knockbackComponent->isBlockKnockback = isHeld;
}

void BaseSimpleMonsterSkill::UseSkill() {
  if (monster->freezeComponent) monster->freezeComponent->canFreeze = canFreezeWhenUsingSkill;
  HoldMonster(true);
  monster->SetIsAttacking(true);
  ResetCooldown();
}

void BaseSimpleMonsterSkill::ReturnIdleDelay(float seconds) { StartRoutine(EndPhase(seconds)); }

Routine BaseSimpleMonsterSkill::EndPhase(float seconds) {
  co_await Seconds(seconds);
  if (monster->IsDead()) co_return;
  monster->RefillAtkCooldown();
  ResetCooldown();
  HoldMonster(false);
  monster->EndAttackNew();
}

void MonsterNormalAttackSkill::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  HoldMonster(false);
  monster->NormalAttack();
  if (isAutoReturnIdle) ReturnIdleDelay(monster->timeWaitCallEndAttack);
}

}  // namespace Varnholt
