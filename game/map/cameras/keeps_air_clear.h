#pragma once
#include "engine/graphics/light.h"
#include "game/core/names.h"

namespace Varnholt {

/// Keeps the haze at the far end of what the camera of its object sees of the ground, however far that zooms out.
class KeepsAirClear : public Component {
public:
  void OnLate() override;

private:
  FIELDS(KeepsAirClear)

  Ref<Atmosphere> air;  // comes and goes with the theme
};

}  // namespace Varnholt
