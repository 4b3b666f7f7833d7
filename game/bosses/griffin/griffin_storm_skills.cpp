/*
 * Runs the griffin's three area skills, each of which marks the ground first and does harm there
 * later. The wall and the spheres settle their places while charging and keep them in fields, so
 * the enter phase builds exactly where the marks were. The storm chooses a place for each strike
 * as it goes, in routines that overlap. Placed objects get their damage data, impact effects and a
 * limited life right after they are copied.
 */
#include "game/bosses/griffin/griffin_storm_skills.h"

#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/bosses/griffin/griffin_animator_controller.h"
#include "game/bosses/griffin/griffin_controller.h"
#include "game/combat/attacks/continuous_attack_box.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/helpers/vn_utils.h"
#include "game/map/pvp_map_manager.h"
#include "game/monsters/skills/skill_config_extensions.h"
#include "game/monsters/slimes/ground_hazard.h"
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

constexpr float spheresWithin = 5, groundWithin = 10;  // metres

// ---- the wall

void KineticWallSkill::ChargingPhase() {
  BaseGriffinSkill::ChargingPhase();
  const Vec3 heroes = HeroesCenter();
  monster->LookAt(heroes, true);
  Clips().PlayKineticWallStart();
  // The middle between griffin and heroes: from (0, 0, 0) to (8, 0, 4) it is (4, 0, 2). Place and
  // rotation are kept because the griffin may have turned by the time the wall rises.
  _wallPos = Flat(node->Position() + heroes) / 2.0f;
  _wallRot = monster->node->Rotation();
  // The mark starts half its length back toward the griffin, so that its middle falls on the wall.
  // With an indicatorSize.z of 6 it starts 3 metres before _wallPos.
  Mark(_wallPos - monster->node->Forward() * indicatorSize.z / 2.0f, _wallRot, AOEIndicatorType::LONG,
       indicatorSize.x / 2, indicatorSize.z, timeCharging);
}

void KineticWallSkill::EnterSkillPhase() {
  BaseGriffinSkill::EnterSkillPhase();
  Clips().PlayKineticWallEnd();
  ReturnIdleAfterSkill();
  const SkillData& data = skillData.value();
  auto* wall = Copy(*wallPrefab->node, _wallPos, _wallRot)->Get<AttackBox>();
  wall->SetData(data.rateDamage, monster.Get(), data.attackData);
  wall->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  GroundHazard::Remove(*wall->node, data.timeActiveSkill);
}

// ---- the spheres

std::vector<Vec3> PlasmaFieldSkill::ChoosePlaces() const {
  // The number of spheres is taken from minTarget. A PvP map chooses the places if there is one,
  // then the current stage unless cheat mode is on; the loop below serves when neither does.
  const int count = skillData.value().minTarget;
  const Vec3 here = monster->Position(), there = monster->HasTarget() ? monster->TargetAttack()->Position() : here;
  if (BattleController::IsMode(BattleMode::Pvp) && PvPMapManager::Exists())
    return PvPMapManager::Instance()->GetListRandomPositions(here, there, count, sphereDistance);
  if (const PVEGameState* stage = BattleController::IsCheatMode() ? nullptr : PVEGameState::Current())
    return stage->GetListRandomPositions(here, there, count, sphereDistance);
  std::vector<Vec3> around;
  for (int i = 0; i < count; ++i) {
    // A random direction times a random length: a turn of 90 degrees and a length of 2 give a
    // point 2 metres to the side. Lengths are even from 0 to 5, so the points crowd toward the
    // griffin.
    const Vec3 way = TurnAbout(up, engineRandom.Float(0, 360)) * forward * engineRandom.Float(0, spheresWithin);
    around.push_back(VNUtils::SampleNavMeshPosition(here + way, groundWithin));
  }
  return around;
}

void PlasmaFieldSkill::ChargingPhase() {
  BaseGriffinSkill::ChargingPhase();
  // The request is cleared as the skill starts, so one request leads to one use.
  Griffin().SetIsUsingPlasmaField(false);
  Clips().PlaySpellStart();
  places = ChoosePlaces();
  for (Vec3 place : places) Mark(place, Quat(1, 0, 0, 0), AOEIndicatorType::CIRCLE, sphereRadius, 1, timeCharging);
}

void PlasmaFieldSkill::EnterSkillPhase() {
  BaseGriffinSkill::EnterSkillPhase();
  Clips().PlaySpellEnd();
  const SkillData& data = skillData.value();
  for (Vec3 place : places) {
    auto* sphere = Copy(*thunderSpherePrefab->node, place, Quat(1, 0, 0, 0))->Get<ContinuousAttackBox>();
    sphere->SetData(data.rateDamage, monster.Get(), data.damageInterval);
    sphere->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
    GroundHazard::Remove(*sphere->node, data.timeActiveSkill);
    // Kept besides the timed removal, so that PutAway can destroy them before their time is up.
    spheres.emplace_back(sphere->node);
  }
  ReturnIdleAfterSkill();
}

void PlasmaFieldSkill::PutAway() {
  BaseGriffinSkill::PutAway();
  // The list is emptied before the spheres go, so a second call finds nothing left to destroy.
  for (const Ref<Node>& sphere : std::exchange(spheres, {})) Destroy(sphere);
}

// ---- the storm

void ThunderstormSkill::Configure(const Value& params) {
  BaseGriffinSkill::Configure(params);
  _minNumSummon = SkillConfigExtensions::MinNumSummon(params);
  _maxNumSummon = SkillConfigExtensions::MaxNumSummon(params);
  // Until this is set IsDue stays false, however the roll falls.
  _isInList = true;
}

void ThunderstormSkill::ChargingPhase() {
  BaseGriffinSkill::ChargingPhase();
  Griffin().SetIsUsingThunderstorm(false);
  Clips().PlaySpellStart();
}

void ThunderstormSkill::EnterSkillPhase() {
  BaseGriffinSkill::EnterSkillPhase();
  Clips().PlaySpellEnd();
  StartRoutine(Storm());
}

Routine ThunderstormSkill::Storm() {
  // The upper bound is left out: 3 and 6 give 3, 4 or 5 strikes.
  const int strikes = engineRandom.Int(_minNumSummon, _maxNumSummon);
  for (int i = 0; i < strikes; ++i) {
    if (i > 0) co_await Seconds(timeSpawnNextLightning);
    // Not awaited, so strikes overlap. With 0.3 seconds between them and a timeStrike of 1, three
    // marks appear at 0, 0.3 and 0.6 and their lightning falls at 1, 1.3 and 1.6. The griffin is
    // already sent back to idle at 0.6.
    StartRoutine(Strike());
  }
  Clips().PlaySpellEnd();
  ReturnIdleAfterSkill();
}

Routine ThunderstormSkill::Strike() {
  const SkillData& data = skillData.value();
  // Read afresh for each strike, so the storm follows a moving target, while a single strike stays
  // on its mark and can be walked out of.
  const Vec3 target = monster->HasTarget() ? monster->TargetAttack()->Position() : SquadPosition();
  const Vec2 aside = engineRandom.InDisc() * data.ConvertRangeAttack();
  const Vec3 place = VNUtils::SampleNavMeshPosition(target + Vec3(aside.x, 0, aside.y), groundWithin);
  Mark(place, Quat(1, 0, 0, 0), AOEIndicatorType::CIRCLE, data.ConvertDamageRadius(), 1, timeStrike);
  co_await Seconds(timeStrike);
  VFXPoolManager::SpawnVFXSafe(lightningVfxPrefab, place);
  SphereCheck(place, data.ConvertDamageRadius());
}

}  // namespace Varnholt
