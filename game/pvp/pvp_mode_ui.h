#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// The root of what a raid adds to the HUD. It shows nothing yet.
class PVPModeUI : public Component {
  FIELDS(PVPModeUI)
};

}  // namespace Varnholt
