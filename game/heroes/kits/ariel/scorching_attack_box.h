#pragma once
#include "game/combat/attacks/ray_attack_box.h"

namespace Varnholt {

/// Ariel's ray. Whoever bears a shield that it touches is safe.
class ScorchingAttackBox : public RayAttackBox {
protected:
  bool CheckHitCondition(Collider& other, IDamageable*& dmgAble) override;
  FIELDS(ScorchingAttackBox)
};

/// One that keeps its direction, however its parent turns.
class XrayAttackBox : public ScorchingAttackBox {
public:
  void SetDirection(Vec3 direction);
  void OnLate() override;

private:
  FIELDS(XrayAttackBox)

  Vec3 dir = up;
  bool isRotate = false;  // it has been given one
};

}  // namespace Varnholt
