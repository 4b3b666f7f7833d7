/*
 * Marks a strip before the boss and then sends a pooled wave down it. SetData builds the slowing
 * effect from the numbers of the skill, Strike turns to the target and waits for the attack frame,
 * and SpawnSandWave hands the wave its damage, effect, speed and range.
 */
#include "game/bosses/sand_blader/sand_strike_skill.h"

#include "game/bosses/sand_blader/sand_blader_boss.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/monsters/animation/sand_blader_animator_controller.h"

namespace Varnholt {

void SandStrikeSkill::SetData(const SkillData& data) {
  BaseSimpleMonsterSkill::SetData(data);
  AttackData* slow = NewAsset<AttackData>();
  slow->effect = SkillEffect::Slow;
  slow->duration = data.effectDuration;
  slow->effectVal = data.movementSpeedExtra;
  skillData->attackData = slow;
}

void SandStrikeSkill::UseSkill() {
  monster->Idle();
  BaseSimpleMonsterSkill::UseSkill();
  StartRoutine(Strike());
}

Routine SandStrikeSkill::Strike() {
  FaceTarget();
  SandBladerBossOf(*this).AnimatorControl().PlaySandStrike();
  // Measured from the boss, though the wave starts at its spawner: a spawner 1 m ahead, a range of
  // 8 and a radius of 1 make 10.
  const float reach = waveSpawner->LocalPosition().z + skillData->ConvertProjectileRange() + radius;
  mark = AOEIndicatorHelper::InstantiateAOEIndicator(*node, AOEIndicatorType::LONG, radius, reach, timeFrameAttack);
  co_await Seconds(timeFrameAttack);
  SpawnSandWave();
  ReturnIdleAfterSkill();
}

void SandStrikeSkill::SpawnSandWave() {
  PrefabPoolSpawner* pools = PrefabPoolSpawner::instance.Get();
  // Without pools no wave comes, but Strike still returns to idle.
  if (!pools) return;
  pools->RegisterPrefab(sandWavePrefab, 1);
  ArrowAttackBox* wave = pools->Spawn(sandWavePrefab, waveSpawner->Position(), monster->node->Rotation());
  // A pooled wave may have flown before, so everything that depends on this cast is set each time.
  wave->SetData(skillData->rateDamage, monster.Get(), skillData->attackData);
  wave->SetEffectVfx(effectVfxPrefab);
  wave->SetMove(skillData->damageProjectileSpeed);
  wave->SetMaxDistanceMove(skillData->ConvertProjectileRange());
}

void SandStrikeSkill::PutAway() {
  if (mark) mark->Destroy();
}

}  // namespace Varnholt
