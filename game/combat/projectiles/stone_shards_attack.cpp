/*
 * Lobs a stone along a HighArc, moving it by the arc's advance each frame, and bursts it at its
 * target or on touching the ground. Init must come first, since it builds the arc and starts the
 * movement. The burst deals its damage by a search around the stone, not through the contact.
 */
#include "game/combat/projectiles/stone_shards_attack.h"

#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

constexpr float nearEnough = 0.05f;  // to its target
constexpr float lostAtHeight = -1;

float StoneShardsAttack::Init(Vec3 start, Vec3 target, float speed, float hitRadius) {
  startPos = start;
  targetPos = target;
  radius = hitRadius;
  speedRate = speed;
  totalHorizontalDistance = glm::length(Flat(target - start));
  arc = HighArc(start, target, speedRate, gravity);
  node->SetPlace(start, arc.Heading());
  isMoving = true;
  // The height is relative to the start, so a target 2 lower passes -2.
  return arc.TimeToComeDown(target.y - start.y);
}

void StoneShardsAttack::OnFrame() {
  if (!isMoving) return;
  float seconds = Time::Frame();
  if (visual) visual->Turn(rotateSpeed * seconds);
  Vec3 position = node->Position() + arc.Advance(seconds);
  node->SetPosition(position);
  // A long step can jump past the target without coming near it, so ground covered counts too:
  // with the target 6 away, a step from 5.8 to 6.3 bursts it.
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
  // Without an owner there is nobody to reckon the damage from, and after the battle's end none is
  // dealt; the effect and sound still come.
  if (owner && !BattleController::IsNewEndGame()) DamageAround();
  ShowBurst();
  if (SoundManager::instance) SoundManager::instance->PlayExplosion();
  Destroy(node);
}

void StoneShardsAttack::ShowBurst() { VFXPoolManager::SpawnVFXSafe(explodeVfxPrefab, node->Position()); }

/// A critical roll raises the damage without showing as one.
void StoneShardsAttack::DamageAround() {
  bool isCrit = false;
  float damage = owner->GetFinalDamage(rateDmg, true, isCrit, nullptr);
  for (Collider* near : OverlapSphere(node->Position(), radius, heroLayer))
    if (auto* target = near->Get<IDamageable>()) target->CheckTakeDamage(damage, true, false, owner.Get());
}

}  // namespace Varnholt
