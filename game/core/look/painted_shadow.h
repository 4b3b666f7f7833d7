#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Lies on the ground below a figure, as large as that needs.
class PaintedShadow : public Component {
public:
  void OnStart() override;

private:
  FIELDS(PaintedShadow)
};

}  // namespace Varnholt
