/*
 * Times and computes lobbed shots. OnFrame turns and pitches the barrel and, once the timer has
 * run out, starts IEShoot, which marks the place, waits, and has Launch copy a shell and work out
 * its speed and gravity. OnFrame rests while IsShooting holds, so neither the aim nor the timer
 * moves during a shot.
 */
#include "game/buildings/towers/ballistic_tower.h"

#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/towers/artillery_heavy_mortar_config.h"
#include "game/buildings/towers/ballistic_shell.h"
#include "game/combat/character/base_character_controller.h"
#include "game/monsters/skills/vfx_indicators.h"

namespace Varnholt {

constexpr float shortestWay = 0.01f;  // metres

void BallisticTower::ApplyBuildingStats(const BuildingConfig& config) {
  BaseTower::ApplyBuildingStats(config);
  artilleryConfig->rotateSpeed = config.towerRotateSpeed;
  artilleryConfig->shootTime = config.delayAttackTimeout;
  if (BattleController::instance) BattleController::instance->AddTowerToList(ReportName());
}

void BallisticTower::OnFrame() {
  if (!MayAttack() || !HasTargetInRange() || IsShooting() || !HasArc()) return;
  RotateToTarget();
  Pitch(CalculateAngle(glm::length(Flat(nearest->Position() - SightPoint()))));
  if (ShootOld()) shot = StartRoutine(IEShoot(nearest->Position()));
}

void BallisticTower::OnDisable() {
  BaseTower::OnDisable();
  // A mark still held here is of a shot that wasn't launched, so no shell would clear it.
  if (mark) Destroy(mark->node);
  shell = nullptr;  // it flies on by itself
}

// ---- the arc

bool BallisticTower::HasArc() const { return cannon->Position().y < artilleryConfig->maxHeight; }

float BallisticTower::CalculateAngle(float distance) const {
  const float top = artilleryConfig->maxHeight, muzzle = cannon->Position().y;
  // With a top of 5, a muzzle at 3 and a distance of 12 this is 2 * (2 + 4) / 12 = 1, so 45
  // degrees. HasArc must hold, which keeps the muzzle below the top.
  return std::atan(2 * (top - muzzle + std::sqrt(top * top - muzzle * muzzle)) / std::max(distance, shortestWay));
}

float BallisticTower::CalculateGravity(float verticalSpeed) const {
  // Makes the climb end at maxHeight: a vertical speed of 10 with 5 m left to climb gives 10.
  return verticalSpeed * verticalSpeed / (artilleryConfig->maxHeight - cannon->Position().y) * 0.5f;
}

void BallisticTower::Pitch(float angle) {
  const Vec3 now = ToDegrees(cannon->Rotation());
  const Quat steep = FromDegrees({-angle * toDegrees, now.y, now.z});
  cannon->SetRotation(TurnToward(cannon->Rotation(), steep, artilleryConfig->rotateSpeed * Time::Frame()));
}

// ---- a shot

Routine BallisticTower::IEShoot(Vec3 target) {
  if (warningVfx) {
    mark = Copy(warningVfx, target, Quat(1, 0, 0, 0));
    mark->node->SetLocalScale(buildingConfig.ConvertDamageRadius());
  }
  OnDecided();
  co_await Seconds(artilleryConfig->shootTime);
  // HasArc is asked again after the wait. Without a launch the mark has to go here.
  if (_projectileRef && HasArc())
    Launch(Flat(target - node->Position()));
  else if (mark)
    Destroy(mark->node);
}

void BallisticTower::Launch(Vec3 way) {
  const float distance = std::max(glm::length(way), shortestWay), angle = CalculateAngle(distance);
  const float speed = buildingConfig.towerProjectileSpeed;
  const Vec2 velocity(std::cos(angle) * speed * Overshoot(), std::sin(angle) * speed);
  shell = CopyProjectile(cannon->Position(), Quat(1, 0, 0, 0))->Get<BallisticShell>();
  shell->Init(*this, way, velocity, CalculateGravity(velocity.y), artilleryConfig->destroyTime, mark.Get());
  // Has to follow Init, which still reads the member. Letting go of it keeps OnDisable from
  // destroying the shell's mark. A way of 12 m at 6 m/s grows for 2 s.
  if (mark) std::exchange(mark, nullptr)->ShowRedGrow(distance / velocity.x);
  OnLaunched(*shell);
}

}  // namespace Varnholt
