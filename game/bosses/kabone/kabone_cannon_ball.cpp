/*
 * Carries a shell along an arc and lets it burst on the ground. Init must come first, since
 * OnFrame does nothing until `_isMoving` is set. Reaching the target only stops the movement; the
 * blast comes from touching a collider tagged as ground.
 */
#include "game/bosses/kabone/kabone_cannon_ball.h"

#include "engine/base/log.h"
#include "engine/time/clock.h"
#include "game/bosses/kabone/kabone_blast.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

void KaboneCannonBall::Init(BaseMonster& shooter, Vec3 facing, Vec3 target, float flightTime, Load carried,
                            float destroyTime) {
  owner = &shooter;
  load = carried;
  node->SetForward(facing);
  startPos = node->Position();
  endPos = target;
  jumpDuration = flightTime;
  _isMoving = true;
  Destroy(node, destroyTime);
}

void KaboneCannonBall::OnFrame() {
  if (!_isMoving) return;
  // Past half of `jumpDuration` the clock runs faster. With a flight of 1 s and a multiplier of 2,
  // the second half takes 0.25 s instead of 0.5.
  elapsedTime += (elapsedTime > jumpDuration / 2 ? fallingMultiplier : 1) * Time::Frame();
  const float way = std::clamp(easeType.At(elapsedTime / jumpDuration), 0.0f, 1.0f);
  // The sine is 0 at both ends and 1 halfway, so the arc starts and lands exactly on the two
  // points.
  node->SetPosition(Lerp(startPos, endPos, way) + up * maxJumpHeight * std::sin(pi * way));
  _isMoving = way < 1;
}

void KaboneCannonBall::OnContactEnter(Collider& other) {
  static const Tag ground = "Ground";
  Log("Cannon ball trigger with: " + other.node->tag.Name());
  if (other.node->tag != ground) return;
  Blast(owner.Get(), node->Position(), load.radius, heroLayer, load.damage, false);
  if (Node* burst = VFXPoolManager::SpawnVFXSafe(explodeVfxPrefab, node->Position())) burst->SetLocalScale(load.radius);
  Destroy(node);
  if (SoundManager::instance) SoundManager::instance->PlayExplosion();
}

}  // namespace Varnholt
