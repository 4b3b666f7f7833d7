/*
 * Places a hidden meteor aslant above its target, shows it after a delay, and drives it straight
 * along its facing until it lands.
 */
#include "game/combat/projectiles/ice_meteor_controller.h"

#include "engine/time/clock.h"
#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void IceMeteorController::SetData(Vec3 point, float dropSpeed, std::function<void()> hit, float scale) {
  visual->SetActive(false);
  targetPos = point;
  speed = dropSpeed;
  onHit = std::move(hit);
  node->SetPosition(targetPos + TurnAbout(right, angle) * up * height);
  node->LookAt(targetPos);
  node->SetLocalScale(scale);
  After("StartMoving", delayTime);
}

void IceMeteorController::StartMoving() {
  visual->SetActive(true);
  isMoving = true;
}

void IceMeteorController::OnFrame() {
  if (!isMoving) return;
  currentTime += Time::Frame() * dropAccelerationMultiplier;
  float step = dropCurve.At(currentTime) * speed * Time::Frame();
  // Measured before the move, so the step that passes the point counts as the landing: 0.3 left
  // and a step of 0.5 lands now.
  float left = glm::distance(node->Position(), targetPos);
  node->SetPosition(node->Position() + node->Forward() * step);
  // It flies on until it is destroyed, and the flag keeps onHit from being called again.
  if (left < step && !hasHitTarget) Land();
}

void IceMeteorController::Land() {
  hasHitTarget = true;
  if (onHit) onHit();
  Destroy(node, delayDestroy);
  VFXPoolManager::SpawnVFXSafe(destroyVfx, targetPos);
}

}  // namespace Varnholt
