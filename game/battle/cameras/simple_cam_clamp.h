#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Keeps its object, which has a virtual camera, between two sides.
class SimpleCamClamp : public Component {
public:
  void OnLate() override;

private:
  float minX = -10, maxX = 10;
  FIELDS(SimpleCamClamp, minX, maxX)
};

}  // namespace Varnholt
