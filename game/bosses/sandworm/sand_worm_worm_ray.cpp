/*
 * Sweeps a ray across the ground by turning the whole worm. UseSkill stores where the nearest hero
 * stands, the charging phase faces that spot and shows the sign, and Sweep then switches the ray
 * on for exactly as long as the turn lasts. PutAway stops the turn and hides both ray and sign,
 * wherever the skill was broken off.
 */
#include "game/bosses/sandworm/sand_worm_worm_ray.h"

#include "game/bosses/sandworm/sandworm_boss_animation_controller.h"
#include "game/combat/attacks/ray_attack_box.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/vfx_indicators.h"

namespace Varnholt {

constexpr float timeToClose = 0.24f;  // seconds, of its mouth

SandwormBossAnimationController& SandWormWormRay::Clips() const {
  return *monster->Get<SandwormBossAnimationController>();
}

void SandWormWormRay::OnWake() {
  Base4PhaseMonsterSkill::OnWake();
  auto* slash = _indicator->Get<VFX_Lich_Slash_Indicator>();
  // With 1 second of charging, 0.5 for timeFrameAttack and a turn of 1.5, the sign runs for 1 + 2
  // * 0.5 + 1.5 = 3.5 seconds. One timeFrameAttack is the wait at the start of Sweep.
  slash->timeIndicator = slash->timeCallOnComplete = timeCharging + 2 * timeFrameAttack + timeRotateLeft;
}

void SandWormWormRay::UseSkill() {
  const BaseHeroController* nearest = GetNearestHero();
  // Stored before the base starts the phases, since ChargingPhase reads it. With no hero to be
  // found, the squad's position serves instead.
  _targetPos = nearest ? nearest->Position() : SquadPosition();
  Clips().PlayWormRayStart();
  Base4PhaseMonsterSkill::UseSkill();
}

void SandWormWormRay::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  monster->LookAt(_targetPos, true);
  Show(_indicator, true);
  // Taken after the worm has faced its target, so that OnLate holds the sign in the direction
  // where the sweep begins.
  signRotation = _indicator->Rotation();
  ShowChargingVFX();
}

/// The sign stays where it is while the worm turns.
void SandWormWormRay::OnLate() {
  if (rayAttack->IsActive()) _indicator->SetRotation(signRotation);
}

void SandWormWormRay::CastAttackPhase() { StartRoutine(Sweep()); }

Routine SandWormWormRay::Sweep() {
  Clips().PlayAttackWormRay();
  co_await Seconds(timeFrameAttack);
  const SkillData& data = skillData.value();
  auto* ray = rayAttack->Get<RayAttackBox>();
  ray->SetData(data.rateDamage, monster.Get(), data.damageInterval);
  ray->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  rayAttack->SetActive(true);
  // By default 60 degrees in 1.5 seconds, which is 40 degrees a second. The wait below has the
  // same length, so the ray goes out as the turn ends.
  turn = Tween::Turn(monster->node, up, -rotLeft, timeRotateLeft);
  co_await Seconds(timeRotateLeft);
  rayAttack->SetActive(false);
  Show(_indicator, false);
  Clips().PlayWormRayEnd();
  co_await Seconds(timeToClose);
  ReturnIdleAfterSkill();
}

void SandWormWormRay::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  // The tween is held apart from the routine and has to be stopped by itself, or the worm could go
  // on turning after an interruption.
  turn.Stop();
  Show(_indicator, false);
  rayAttack->SetActive(false);
}

}  // namespace Varnholt
