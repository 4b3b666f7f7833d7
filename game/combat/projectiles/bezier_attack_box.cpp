/*
 * Hands the mover its curves together with an offset that it can read anew, so that curves laid
 * out once can follow a target that moves.
 */
#include "game/combat/projectiles/bezier_attack_box.h"

#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/motion/curves/bezier_curve_movement_controller.h"

namespace Varnholt {

void BezierAttackBox::SetTarget(IDamageable* chased, Vec3 targetPos, float moveValue,
                                std::vector<std::vector<Vec3>> listPoints, std::function<void(Vec3)> onSphereCheck) {
  target = chased;
  orgTargetPos = lastTargetPos = targetPos;
  // Launched at (2, 0, 0) with the target now at (5, 0, 0), this gives (3, 0, 0). Without a target
  // it stays zero, and after a target's death it keeps its last value.
  auto offset = [this] { return lastTargetPos - orgTargetPos; };
  auto arrive = [this, onSphereCheck = std::move(onSphereCheck)] {
    VFXPoolManager::SpawnVFXSafe(disappearVFX, node->Position());
    if (onSphereCheck) onSphereCheck(node->Position());
  };
  Get<BezierCurveMovementController>()->SetMoveData(std::move(listPoints), moveValue, offset, std::move(arrive));
}

void BezierAttackBox::OnFrame() {
  AttackBox::OnFrame();
  if (target && target->IsDead()) target = nullptr;  // its next life, out of a pool, is somebody else
  if (target) lastTargetPos = target->Position();
}

}  // namespace Varnholt
