#pragma once
#include "game/combat/character/damageable.h"

namespace Varnholt {

class BaseHeroController;

/// A storm that drifts from one enemy to another, and strikes all that it comes near. It ends in its pool, and keeps
/// its last target there.
class StormController : public Component {
public:
  /// The radius is in metres, the times are in seconds.
  void Init(BaseHeroController& owner, float speed, float attackTime, float rateDmg, float scanRadius,
            float timeDestroy);

  void OnFrame() override;

private:
  void FindRandomTarget();
  void MoveToTarget();
  void Attack();
  void Despawn();

  float damageRadius = 0;  // metres
  Ref<Node> vfx;           // of its strikes
  FIELDS(StormController, damageRadius, vfx)
  METHODS(StormController, Despawn)

  float attackCooldown = 0;  // seconds left
  Ref<IDamageable> target;
  Ref<BaseHeroController> owner;
  float speed = 0, attackTime = 0, rateDmg = 0, scanRadius = 0;
};

}  // namespace Varnholt
