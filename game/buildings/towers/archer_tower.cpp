/*
 * Runs the cycle of a tower that turns, aims and shoots along a settled line. While there is a
 * target, OnFrame advances _currentTime and UpdateCurrentState goes from Rotating to Aim to Shoot
 * and back; ChangeState restarts that timer each time. The bow runs beside it on delayed calls:
 * SpawnArrow schedules AimTarget, and that schedules ShowArrow, by the names listed in METHODS.
 */
#include "game/buildings/towers/archer_tower.h"

#include "engine/animation/animator.h"
#include "engine/graphics/renderer.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/towers/tower_arrow_attack_box.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

constexpr float arrowReach = 1.2f;  // of its range
constexpr float faintLine = 0.25f;
constexpr float nockSeconds = 0.3f;  // from drawing the bow until the arrow lies on it

void ArcherTower::InitOnSpawn(Vec3 position, Quat rotation) {
  state = ArcherTowerState::Rotating;
  minTimeCounter = 0;
  BaseTower::InitOnSpawn(position, rotation);
  AimTarget();
}

void ArcherTower::ApplyBuildingStats(const BuildingConfig& config) {
  BaseTower::ApplyBuildingStats(config);
  const float range = config.ConvertAttackRange();
  indicator->SetLocalScale({1, range, range});  // its strip is laid down: the length of that is its y
  if (BattleController::instance) BattleController::instance->AddTowerToList(reportName);
}

void ArcherTower::OnFrame() {
  if (MayAttack() && HasTargetInRange()) {
    _currentTime += Time::Frame();
    return UpdateCurrentState();
  }
  // The state and _currentTime stay as they are, so an interrupted aim goes on where it stopped;
  // only the time in range starts again.
  minTimeCounter = 0;
  indicator->SetActive(false);
}

void ArcherTower::UpdateCurrentState() {
  minTimeCounter += Time::Frame();
  switch (state) {
    case ArcherTowerState::Rotating:
      indicator->SetActive(true);
      RotateToTarget();
      // The timer began at 0 with this state, so attackSpeed comes on top of the other two: 1.5 s
      // with timeAim 0.5 and timeAfterShoot 0.3 make at least 2.3 s from shot to shot.
      if (CanShoot() && minTimeCounter >= minTimeInState) ChangeState(ArcherTowerState::Aim);
      break;
    case ArcherTowerState::Aim:
      indicator->SetActive(true);  // also when its target had stepped out of range
      if (_currentTime >= timeAim) ChangeState(ArcherTowerState::Shoot);
      break;
    case ArcherTowerState::Shoot:
      if (_currentTime >= timeAfterShoot) ChangeState(ArcherTowerState::Rotating);
      break;
  }
  PaintIndicator();
}

/// Faint while it follows its target; it fills up once the line is settled.
void ArcherTower::PaintIndicator() const {
  auto* line = indicator->GetInChildren<Renderer>();
  if (!line) return;
  // Checking timeAim avoids a division by zero. After 0.2 s of an aim of 0.5 s the line is filled
  // to 0.4.
  const bool isAiming = state == ArcherTowerState::Aim && timeAim > 0;
  ParameterValues values;
  values.SetFloat("_FillAmount", isAiming ? _currentTime / timeAim : float(state == ArcherTowerState::Shoot));
  values.SetFloat("_Opacity", state == ArcherTowerState::Rotating ? faintLine : 1);
  line->SetValues(values);
}

void ArcherTower::ChangeState(ArcherTowerState next) {
  state = next;
  _currentTime = 0;
  if (state != ArcherTowerState::Shoot) return;
  Shoot();
  After("SpawnArrow", SpawnArrowTime);
}

void ArcherTower::RotateToTarget() {
  BaseTower::RotateToTarget();
  // Aim doesn't come through here, which is what keeps the line still before the shot.
  indicator->SetRotation(shooter->Rotation());
}

Vec3 ArcherTower::ComputeTargetPoint(Vec3 towerPos, Quat rotation) const {
  const Vec3 ahead = Flat(rotation * forward);
  // Looking straight up or down leaves no direction to normalise.
  if (LengthSquared(ahead) < 0.0001f) return towerPos;
  return Flat(towerPos) + Normalized(ahead) * buildingConfig.ConvertAttackRange() * arrowReach;
}

void ArcherTower::SpawnArrow() {
  indicator->SetActive(false);
  arrow->SetActive(false);
  // Scheduled before the check below, so the bow is drawn again even while the projectile hasn't
  // loaded.
  After("AimTarget", timAfterAim);
  if (!_projectileRef) return;
  CopyProjectile(arrow->Position(), shooter->Rotation())
      ->Get<TowerArrowAttackBox>()
      ->Init(*this, buildingConfig.attackDamage, buildingConfig.towerProjectileSpeed,
             ComputeTargetPoint(arrow->Position(), shooter->Rotation()));
  if (SoundManager::instance) SoundManager::instance->PlayBuildingBowAttack();
}

void ArcherTower::AimTarget() {
  if (animator) animator->SetTrigger("Aim");
  After("ShowArrow", nockSeconds);
}

}  // namespace Varnholt
