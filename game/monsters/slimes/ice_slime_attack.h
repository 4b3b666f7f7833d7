#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

/// An icicle. It may freeze, and carries the damage that it was given, whatever becomes of its slime.
class IceSlimeAttack : public ArrowAttackBox {
public:
  void SetDataIce(float time, float rate) { freezeTime = time, freezeRate = rate; }
  void SetDmg(float damage, bool critical) { dmg = damage, isCrit = critical; }

protected:
  void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) override;

private:
  FIELDS(IceSlimeAttack)

  float freezeTime = 0, freezeRate = 0, dmg = 0;
  bool isCrit = false;
};

}  // namespace Varnholt
