/*
 * Sends tornadoes out from the griffin in a star, then runs lightning outward along a star built
 * the same way. The first skill stores its star while charging and spawns from that, so tornadoes
 * follow their marks; its cast phase starts the second skill. That one lays its own star and
 * marks, and its routine alone plays the closing clip and returns the griffin to idle.
 */
#include "game/bosses/griffin/thunder_wings_skill.h"

#include "game/bosses/griffin/griffin_animator_controller.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

std::vector<ThunderWingsSkill::SpawnData> ThunderWingsSkill::StarAround(const Node& center, int directions,
                                                                        float distance) {
  std::vector<SpawnData> star;
  for (int i = 0; i < directions; ++i) {
    // The full circle is shared out evenly: four directions lie at 0, 90, 180 and 270 degrees from
    // the centre's forward. With none the loop never runs, so nothing is divided by zero and the
    // star is empty.
    const Vec3 way = TurnAbout(up, 360.0f / float(directions) * float(i)) * center.Forward();
    star.push_back({center.Position() + way * distance, LookRotation(way)});
  }
  return star;
}

// ---- the tornadoes

void ThunderWingsSkill::ChargingPhase() {
  BaseGriffinSkill::ChargingPhase();
  Clips().PlayThunderWingsStart();
  const SkillData& data = skillData.value();
  _spawnDatas = StarAround(*monster->node, data.minTarget, spawnDistance);
  for (const auto& [position, rotation] : _spawnDatas)
    Mark(position, rotation, AOEIndicatorType::LONG, indicatorWidth / 2, data.ConvertProjectileRange(), timeCharging);
}

void ThunderWingsSkill::EnterSkillPhase() {
  BaseGriffinSkill::EnterSkillPhase();
  // Without a pool no tornado flies, though the marks have been shown.
  if (!PrefabPoolSpawner::instance) return;
  const SkillData& data = skillData.value();
  for (const auto& [position, rotation] : _spawnDatas) {
    ArrowAttackBox* tornado = PrefabPoolSpawner::instance->Spawn(tornadoPrefab, position, rotation, data.minTarget);
    tornado->SetData(data.rateDamage, monster.Get(), nullptr);
    tornado->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
    tornado->SetMove(data.damageProjectileSpeed);
    tornado->SetMaxDistanceMove(data.ConvertProjectileRange());
  }
}

void ThunderWingsSkill::CastAttackPhase() { thunderWingsPhase2Skill->UseSkill(); }

// ---- the lightning

void ThunderWingsPhase2Skill::ChargingPhase() {
  BaseGriffinSkill::ChargingPhase();
  const SkillData& data = skillData.value();
  // Taken anew from where the griffin stands now, with this skill's own spawnDistance, so it need
  // not match the tornadoes' star.
  _spawnDatas = ThunderWingsSkill::StarAround(*monster->node, data.minTarget, spawnDistance);
  for (const auto& [position, rotation] : _spawnDatas)
    Mark(position, rotation, AOEIndicatorType::LONG, damageRadius, data.ConvertProjectileRange(), timeCharging);
}

void ThunderWingsPhase2Skill::EnterSkillPhase() {
  BaseGriffinSkill::EnterSkillPhase();
  StartRoutine(RunOut());
}

Routine ThunderWingsPhase2Skill::RunOut() {
  const SkillData& data = skillData.value();
  // The lower bound of 1 keeps the division valid when there are no ways.
  const float step = data.ConvertProjectileRange() / float(std::max<size_t>(_spawnDatas.size(), 1));
  for (int wave = 0; wave < data.unitSpawnNo; ++wave) {
    if (wave > 0) co_await Seconds(timeSpawnLightning);
    for (const auto& [position, rotation] : _spawnDatas) {
      // Each wave strikes in the middle of its stretch: with a step of 2 the first three fall 1, 3
      // and 5 metres beyond the start of the way.
      const Vec3 place = position + rotation * forward * step * (float(wave) + 0.5f);
      VFXPoolManager::SpawnVFXSafe(lightningVfxPrefab, place);
      SphereCheck(place, damageRadius);
    }
  }
  Clips().PlayThunderWingsEnd();
  ReturnIdleAfterSkill();
}

}  // namespace Varnholt
