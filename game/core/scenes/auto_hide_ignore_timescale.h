#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Hides a while after it was shown, also while the game is paused.
class AutoHideIgnoreTimescale : public Component {
public:
  void OnEnable() override { StartRoutine(HideLater()); }

private:
  Routine HideLater();

  float timeToHide = 1;  // seconds
  FIELDS(AutoHideIgnoreTimescale, timeToHide)
};

}  // namespace Varnholt
