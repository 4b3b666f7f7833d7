/*
 * Summons executors and, if `useExecutionAttack` is set, lets them shoot in one volley with the
 * boss. A single routine drives it: animation and spawn, then either back to idle or on through
 * the waiting state and the aim to the shot. Executors may die during the waits, so each step of
 * the volley goes through `listSpawn` again and passes over the dead.
 */
#include "game/bosses/cross_bone/cross_bone_boss_executor_summon.h"

#include "game/bosses/cross_bone/cross_bone_boss_animator_controller.h"
#include "game/bosses/cross_bone/cross_bone_boss_bow_dash.h"
#include "game/bosses/cross_bone/cross_bone_long_shots.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/monsters/bones/cross_bone.h"
#include "game/monsters/phases/skill_configs.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

void CrossBoneBossExecutorSummon::Configure(const Value& params) {
  BaseSimpleMonsterSkill::Configure(params);  // whom he calls stands in his template
  useExecutionAttack = SkillConfigExtensions::IsUseExecutorAttack(params);
}

void CrossBoneBossExecutorSummon::Configure(const BaseSkillConfig_New& config) {
  BaseSummonSkill::Configure(config);
  // A config of another type leaves `useExecutionAttack` as it was.
  if (auto* own = dynamic_cast<const CrossBoneExecutorSummonSkillConfig*>(&config))
    useExecutionAttack = own->isUseExecutorAttack;
}

CrossBoneBossAnimatorController& CrossBoneBossExecutorSummon::Animator() const {
  // The cast isn't checked: the monster's visual must carry a controller of this type.
  return static_cast<CrossBoneBossAnimatorController&>(*monster->characterVisual->animatorControl);
}

// ---- the summon

void CrossBoneBossExecutorSummon::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  StartRoutine(Summon());
}

Routine CrossBoneBossExecutorSummon::Summon() {
  if (useSummon) {
    Animator().PlaySummon();
    Show(buffVFX, true);
    co_await Seconds(timeSummonFrame);
    co_await SummonOneKind();
  }
  // Without the volley the use is over here. With it, `ShootTogether` ends the routine in the
  // attack state instead.
  if (!useExecutionAttack) {
    ReturnIdleAfterSkill();
    co_return;
  }
  AwaitCommand();
  co_await Seconds(delayReturnIdleAfterSkill);
  Animator().PlayChargeShootLoop();
  co_await Seconds(waitTimeToShootAfterSummon);
  ShootTogether();
}

Vec3 CrossBoneBossExecutorSummon::PlaceToSummon() const {
  return monster->HasTarget() ? monster->TargetAttack()->Position() : monster->Position();
}

void CrossBoneBossExecutorSummon::OnSummoned(const std::vector<Ref<BaseMonster>>& minions) {
  // He may have died while the spawn was under way, and the newcomers must not outlive him.
  if (monster->IsDead()) return KillAllSummonedMonsters();
  for (const Ref<BaseMonster>& minion : minions) {
    minion->characterStasController->IncreaseAtkRange(buffAtkRange);
    // At the default factor of 2.5 a range of 4 becomes 10. It multiplies what is there, so a
    // second pass over the same data would raise it again.
    if (auto& attack = minion->monsterNormalAttackSkill->skillData) attack->rangeAttack *= buffAtkRange;
    if (monster->HasTarget()) minion->characterAttackLogic->AddTargetCanAttack(monster->TargetAttack());
    minion->ChooseTargetAttack();
  }
}

// ---- their volley

void CrossBoneBossExecutorSummon::AwaitCommand() {
  monster->ChangeState(monster->pendingCommandState.Get());
  for (const Ref<BaseMonster>& minion : listSpawn)
    if (minion && !minion->IsDead()) minion->ChangeState(minion->pendingCommandState.Get());
}

/// His own shot ends his attack.
void CrossBoneBossExecutorSummon::ShootTogether() {
  auto& boss = static_cast<CrossBone&>(*monster);
  // Readied and switched to the executor attack before the change of state, so that the attack
  // state finds both in place.
  boss.monsterNormalAttackSkill->InstantReady();
  boss.UseExecutorAttack(true);
  boss.ChangeState(boss.attackState.Get());
  for (const Ref<BaseMonster>& minion : listSpawn) {
    if (!minion || minion->IsDead()) continue;
    minion->ChangeState(minion->attackState.Get());
    auto* executor = minion->Get<CrossBone>();
    // Other minions go into their attack state, but have no executor attack to take the boss's
    // figures.
    if (!executor || !executor->executorAttackSkill) continue;
    boss.executorAttackSkill->PassDataTo(*executor->executorAttackSkill);
    executor->UseBowDash(true);
  }
}

}  // namespace Varnholt
