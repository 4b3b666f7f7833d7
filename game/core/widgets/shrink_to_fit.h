#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Scales the centred column beside it down where its children are higher than its room, as between notches.
class ShrinkToFit : public Component {
public:
  void OnLate() override;
  FIELDS(ShrinkToFit)
};

}  // namespace Varnholt
