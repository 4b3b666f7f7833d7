#pragma once
#include "game/monsters/animation/instanced_animation_controller.h"

namespace Varnholt {

/// The bomber: once its fuse burns it winds up a single time, and from then on its run is a charge.
class KabooneInstancedAnimationController : public InstancedAnimationController {
public:
  void PlayRunAnimation() override;
  void PlayAttackAnimation() override;
  /// Not when it is about to burst: everybody has to see that.
  float PlayStunAnimation() override;
  /// Not during a charge or an attack.
  void PlayIdleAnimation() override;
  void ResetAllOnDead() { isCharge = isChargingAnim = isPlayingAttackAnim = false; }
  void ResetForReuse() override;

  bool isCharge = false, isPlayingAttackAnim = false;

private:
  std::string chargeClip = "Charge", chargeClipLoop = "ChargeLoop";
  FIELDS(KabooneInstancedAnimationController, chargeClip, chargeClipLoop)

  bool isChargingAnim = false;
};

}  // namespace Varnholt
