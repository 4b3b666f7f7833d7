/*
 * Declares a bullet whose end can hurt a whole area, set up through three serialized fields.
 */
#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

/// A bullet that explodes where it ends.
class GunMasterPushBullet : public ArrowAttackBox {
public:
  void Explore() override;

private:
  void SphereCheck(Vec3 sphereCenter, float sphereRadius);
  void HitTargets(std::span<Collider* const> colliders);

  Ref<Node> explosionVFX;
  float explosionRadius = 0;
  // The blast searches these layers alone.
  LayerMask layerAttack;
  FIELDS(GunMasterPushBullet, explosionVFX, explosionRadius, layerAttack)
};

}  // namespace Varnholt
