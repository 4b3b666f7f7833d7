#pragma once
#include "engine/graphics/light.h"
#include "game/core/names.h"

namespace Varnholt {

/// Lets the haze begin behind what the camera of its object looks at, however far that zooms out.
class KeepsAirClear : public Component {
public:
  void OnLate() override;

private:
  FIELDS(KeepsAirClear)

  Ref<Atmosphere> air;  // comes and goes with the theme
};

}  // namespace Varnholt
