#include "game/combat/projectiles/stone_shards_attack.h"

#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/combat/character/base_character_controller.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

constexpr float tiny = 0.0001f;
constexpr float nearEnough = 0.05f;  // to its target
constexpr float lostAtHeight = -1;

void StoneShardsAttack::Init(Vec3 start, Vec3 target, float speed, float hitRadius) {
  startPos = start;
  targetPos = target;
  radius = hitRadius;
  speedRate = speed;
  Vec3 way = Flat(target - start);
  totalHorizontalDistance = glm::length(way);
  horizontalDir = totalHorizontalDistance > tiny ? way / totalHorizontalDistance : forward;

  float launchSpeed = std::max(speedRate, tiny);
  float angle = LaunchAngle(launchSpeed, totalHorizontalDistance, target.y - start.y);
  horizontalSpeed = launchSpeed * std::cos(angle);
  verticalSpeed = launchSpeed * std::sin(angle);
  node->SetPlace(start, LookRotation(horizontalDir * std::cos(angle) + up * std::sin(angle)));
  isMoving = true;
}

float StoneShardsAttack::LaunchAngle(float speed, float distance, float rise) const {
  if (distance <= tiny) return pi / 4;
  float square = speed * speed;
  float toSpare = square * square - gravity * (gravity * distance * distance + 2 * rise * square);
  return std::atan2(square + std::sqrt(std::max(toSpare, 0.0f)), gravity * distance);
}

void StoneShardsAttack::OnFrame() {
  if (!isMoving) return;
  float seconds = Time::Frame();
  if (visual) visual->Turn(rotateSpeed * seconds);
  verticalSpeed -= gravity * seconds;
  Vec3 position = node->Position() + horizontalDir * horizontalSpeed * seconds + up * verticalSpeed * seconds;
  node->SetPosition(position);
  bool hasComeFar = glm::length(Flat(position - startPos)) >= totalHorizontalDistance;
  if (hasComeFar || glm::distance(position, targetPos) <= nearEnough)
    Explode();
  else if (position.y <= lostAtHeight)
    Destroy(node);
}

void StoneShardsAttack::OnContactEnter(Collider& other) {
  static const Tag ground = "Ground";
  if (other.node->tag == ground) Explode();
}

void StoneShardsAttack::Explode() {
  isMoving = false;
  if (owner) DamageAround();
  if (explodeVfxPrefab) Copy(explodeVfxPrefab, node->Position(), Quat(1, 0, 0, 0));
  if (SoundManager::instance) SoundManager::instance->PlayExplosion();
  Destroy(node);
}

/// A critical roll raises the damage without showing as one.
void StoneShardsAttack::DamageAround() {
  bool isCrit = false;
  float damage = owner->GetFinalDamage(rateDmg, true, isCrit, nullptr);
  for (Collider* near : OverlapSphere(node->Position(), radius, heroLayer))
    if (auto* target = near->Get<IDamageable>()) target->CheckTakeDamage(damage, true, false, owner.Get());
}

}  // namespace Varnholt
