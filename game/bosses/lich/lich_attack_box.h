#pragma once
#include "game/monsters/harpies/curving_attack_box.h"

namespace Varnholt {

/// A skull of the lich boss. One of a fan stops after a while, hangs in the air, and comes back for the squad.
class LichAttackBox : public CurvingAttackBox {
public:
  void SetFollowTarget(float timeHolding);
  void DoubleSize();
  /// Burning skulls set heroes on fire.
  void SetBurnAttack(bool isBurn) { isBossAttack = !isBurn; }

  void OnFrame() override;

protected:
  void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) override;

private:
  Routine ChangeToFollow();

  Ref<Node> burnVfxPrefab, impactVFX;
  Ref<Node> normalVisual, bigVisual;  // children; the second is inactive
  float followSpeed = 8;
  float timeChangeToFollow = 5;  // seconds
  FIELDS(LichAttackBox, burnVfxPrefab, impactVFX, normalVisual, bigVisual, followSpeed, timeChangeToFollow)

  bool isBossAttack = true;
  bool isFollowTarget = false, isHolding = false;
  float timeHolding = 0;
};

}  // namespace Varnholt
