#pragma once
#include "game/combat/attacks/attack_box.h"

namespace Varnholt {

/// A rocket on curves that shift with its target. The mover beside it flies it, and destroys it at the end.
class BezierAttackBox : public AttackBox {
public:
  /// `moveValue` is seconds for each curve or a speed, as the mover is set; `onSphereCheck` hears where it ended.
  void SetTarget(IDamageable* target, Vec3 targetPos, float moveValue, std::vector<std::vector<Vec3>> listPoints,
                 std::function<void(Vec3)> onSphereCheck);

  void OnFrame() override;

private:
  Ref<Node> disappearVFX;
  FIELDS(BezierAttackBox, disappearVFX)

  Ref<IDamageable> target;
  Vec3 orgTargetPos{0}, lastTargetPos{0};
};

}  // namespace Varnholt
