#pragma once
#include "engine/figures/flat_figure.h"
#include "engine/particles/particles.h"
#include "game/core/names.h"

namespace Varnholt {

/// Three strokes of a hammer, heard in step with a picture that moves: something is being built.
class HammerSonndPlayer : public Component {
public:
  void CancelAnim();
  void TestStopAnim();

  void OnEnable() override;

private:
  Routine Hammer();

  float intervalHammerSound = 0.65f, delayFirstSound = 0.5f;  // seconds
  Ref<Particles> effect;
  Ref<FlatFigure> skeleton;
  FIELDS(HammerSonndPlayer, intervalHammerSound, delayFirstSound, effect, skeleton)
  METHODS(HammerSonndPlayer, CancelAnim, TestStopAnim)
};

}  // namespace Varnholt
