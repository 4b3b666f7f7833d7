/*
 * Drives one thrown bomb: SetBombData stores the owner and the strength of the blow and starts the
 * flight, then OnFrame eases the bomb toward endPos and, once landed, rolls it along dir. Touching
 * an enemy, running out of time or losing the ground leads to Explode, which hurts those in the
 * sphere and destroys the node. isThrowing and canMove pick the phase; until SetBombData sets the
 * first, a frame does nothing.
 */
#include "game/heroes/kits/gun_master/gun_master_ultimate_bomb.h"

#include "engine/navigation/navigation.h"
#include "engine/time/clock.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/combat/attacks/physics_helper.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr float landsWithin = 0.1f, rollsOnGroundWithin = 1;  // metres

// ---- its way

void GunMasterUltimateBomb::SetBombData(BaseHeroController& hero, float hitDamage, float hitRadius, Vec3 direction) {
  owner = &hero;
  damage = hitDamage;
  radius = hitRadius;
  dir = direction;
  StartThrow();
}

void GunMasterUltimateBomb::StartThrow() {
  endPos = node->Position() + dir * throwDist;
  isThrowing = true;
  canMove = false;
}

void GunMasterUltimateBomb::OnFrame() {
  if (isThrowing)
    Fly();
  else if (canMove)
    Roll();
}

void GunMasterUltimateBomb::Fly() {
  throwElapsed += Time::Frame();
  node->SetPosition(Lerp(node->Position(), endPos, throwCurve.At(throwElapsed * Time::Frame())));
  if (glm::distance(node->Position(), endPos) > landsWithin) return;
  isThrowing = false;
  canMove = true;
}

void GunMasterUltimateBomb::Roll() {
  elapsed += Time::Frame();
  // elapsed grows while the bomb rolls and not while it flies, so timeAutoExplosion counts from
  // the landing.
  if (elapsed >= timeAutoExplosion || !NearestGround(GetFloorPos(), rollsOnGroundWithin)) return Explode();
  node->SetPosition(node->Position() + dir * bombSpeed * Time::Frame());
}

void GunMasterUltimateBomb::OnContactEnter(Collider& other) {
  static const Tag enemy = "Enemy";
  if (!exploded && other.node->tag == enemy && other.Get<IDamageable>()) Explode();
}

// ---- its end

void GunMasterUltimateBomb::Explode() {
  exploded = true;
  canMove = false;
  VFXPoolManager::SpawnVFXSafe(explosionVFX, node->Position());
  CamShakeManager::ShakeCamera(CamShakePower::MEDIUM);
  // SphereCheck reads the target layers from owner, so a bomb whose owner is gone bursts without
  // hurting anybody.
  if (owner) SphereCheck(node->Position(), radius);
  Destroy(node);
}

void GunMasterUltimateBomb::SphereCheck(Vec3 sphereCenter, float sphereRadius) {
  const LayerMask targets = owner->characterAttackLogic->targetLayerMask;
  for (Collider* body : PhysicsHelper::SphereCast(sphereCenter, sphereRadius, targets)) {
    auto* victim = body->Get<IDamageable>();
    if (!victim) continue;
    // Read before the blow, so the effect appears where the victim stood even if the damage moves
    // or removes it.
    const Vec3 place = victim->Position();
    victim->CheckTakeDamage(damage, true, false, owner.Get(), true, true);
    VFXPoolManager::SpawnVFXSafe(impactVFX, place);
  }
}

}  // namespace Varnholt
