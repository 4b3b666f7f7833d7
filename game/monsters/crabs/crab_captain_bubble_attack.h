#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

/// Bursts where it ends, and stuns whoever stands around it.
class CrabCaptainBubbleAttack : public ArrowAttackBox {
public:
  void SetDataBubble(float range, float stun) { rangeExplosion = range, stunTime = stun; }
  void Explore() override;

private:
  void SphereCheck(Vec3 center, float radius);
  void HitTargets(std::span<Collider* const> colliders);

  float rangeExplosion = 0;
  Ref<Node> explosionVFX;  // without one it only disappears
  LayerMask layerAttack;
  float stunTime = 0;
  FIELDS(CrabCaptainBubbleAttack, explosionVFX, layerAttack)
};

}  // namespace Varnholt
