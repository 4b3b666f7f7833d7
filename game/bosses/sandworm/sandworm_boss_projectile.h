#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

class SandwormBoss;

/// Harms nobody itself: after a while it bursts into a ring of smaller ones.
class SandwormBossProjectile : public ArrowAttackBox {
public:
  void SetBoss(SandwormBoss& boss) { _boss = &boss; }

  void OnEnable() override;
  void OnContactEnter(Collider&) override {}
  void OnFrame() override;

private:
  void Burst();

  float lifetime = 1;  // seconds
  int directions = 8;
  Ref<ArrowAttackBox> childProjectile;
  FIELDS(SandwormBossProjectile, lifetime, directions, childProjectile)

  Ref<SandwormBoss> _boss;
  float _elapsed = 0;
};

}  // namespace Varnholt
