#pragma once
#include "game/monsters/animation/instanced_animation_controller.h"

namespace Varnholt {

/// Animates a beast that charges and turns round. Numbers are lengths of clips, in seconds.
class IRhinoAnimation {
public:
  virtual void PlayChargeStart() = 0;
  virtual void PlayChargeGore() = 0;
  virtual float PlayChargeEnd() = 0;
  virtual float PlayRotateStart() = 0;
  virtual float PlayRotateEnd() = 0;
};

/// The rider, who plays what the rhino plays.
class RhinoManInstancedAnimationController : public InstancedAnimationController {
  FIELDS(RhinoManInstancedAnimationController)
};

/// The rhino: every clip is its rider's too, under the same name. Lengths are its own.
class RhinoInstancedAnimationController : public InstancedAnimationController, public IRhinoAnimation {
public:
  float PlayAnimation(const std::string& animationName) override;
  void PauseAnimator() override;
  void ResumeAnimator() override;
  void PlayChargeStart() override { PlayAnimation(chargeStartClip); }
  void PlayChargeGore() override { PlayAnimation(chargeGoreClip); }
  float PlayChargeEnd() override { return PlayAnimation(chargeEndClip); }
  float PlayRotateStart() override { return PlayAnimation(rotateStartClip); }
  float PlayRotateEnd() override { return PlayAnimation(rotateEndClip); }

private:
  Ref<RhinoManInstancedAnimationController> man;
  std::string chargeStartClip = "ChargeStart", chargeGoreClip = "ChargeGore", chargeEndClip = "ChargeEnd",
              rotateStartClip = "RotateStart", rotateEndClip = "RotateEnd";
  FIELDS(RhinoInstancedAnimationController, chargeStartClip, chargeGoreClip, chargeEndClip, rotateStartClip,
         rotateEndClip, man)
};

}  // namespace Varnholt
