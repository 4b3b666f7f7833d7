/*
 * Carries out a poison slime's two extra skills: a cloud that stays behind for the skill's active
 * time, and a single burst around the slime. Both take their reach from GetSizeMultiplier, so the
 * monster that uses them has to be a PoisonSlime.
 */
#include "game/monsters/slimes/poison_skills.h"

#include "engine/random/random.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/slimes/ground_hazard.h"
#include "game/monsters/slimes/poison_slime.h"

namespace Varnholt {

void SlimePoisonCloud::SetData(float rate, BaseCharacterController* character, float tickInterval) {
  PoisonPuddle::SetData(rate, character, tickInterval);
  SetSlowDownSpeed(_slowDownSpeed);
}

void PoisonCloudSkill::UseSkill() {
  // The cloud hangs under the environment and not under the slime, so it can outlast it.
  Node* cloud = Copy(*cloudPrefab->node, node->Position(), Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
  cloud->Get<SlimePoisonCloud>()->SetData(skillData->rateDamage, monster.Get(), skillData->damageInterval);
  cloud->SetLocalScale(cloud->LocalScale() * monster->Get<PoisonSlime>()->GetSizeMultiplier());
  GroundHazard::Remove(*cloud, skillData->timeActiveSkill);
}

bool PoisonSlimeRetaliationSkill::IsSkillReady() const {
  // Each call off cooldown rolls again, so asking twice for one hit would raise the odds: a chance
  // of 0.3 would become 0.51.
  return cooldownCounter <= 0 && engineRandom.Chance(skillData->rateActiveSkill);
}

void PoisonSlimeRetaliationSkill::UseSkill() {
  const float bySize = monster->Get<PoisonSlime>()->GetSizeMultiplier();
  SphereCheck(node->Position(), bySize * skillData->ConvertDamageRadius());
  if (Node* burst = VFXPoolManager::SpawnVFXSafe(vfxPrefab, node->Position()))
    burst->SetLocalScale(burst->LocalScale() * bySize);
}

}  // namespace Varnholt
