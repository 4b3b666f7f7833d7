#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A hero on the player's island shows off, once they have arrived.
class HeroHomeAnimController : public Component {
public:
  static constexpr const char* TRIGGER_HOME_ANIM = "HomeAnim";

  void OnStart() override { StartRoutine(PlayAnim()); }

private:
  Routine PlayAnim();

  float delayPlayAnim = 1;  // seconds
  FIELDS(HeroHomeAnimController, delayPlayAnim)
};

}  // namespace Varnholt
