/*
 * Moves a ball along its own forward axis each frame, while a trigger checker reports what it
 * touches: a wall destroys it, an enemy takes damage and the ball flies on.
 */
#include "game/heroes/kits/ariel/ariel_mythic_fire_ball.h"

#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/combat/attacks/trigger_checker.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void ArielMythicFireBall::OnStart() { attackerChecker->onTriggerEnter.Add(this, &ArielMythicFireBall::OnTouch); }

void ArielMythicFireBall::OnFrame() {
  node->SetPosition(node->Position() + node->Forward() * moveSpeed * Time::Frame());
}

void ArielMythicFireBall::OnTouch(Collider& other) {
  static const Tag wall = "Wall", enemy = "Enemy";
  if (other.node->tag == wall) return Destroy(node);
  // Other tags leave the target null, so they are passed through.
  auto* target = other.node->tag == enemy ? other.Get<IDamageable>() : nullptr;
  if (target) target->CheckTakeDamage(damage, true, false, owner.Get());
}

}  // namespace Varnholt
