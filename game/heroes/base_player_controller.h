#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// How wide and how far the player's character sees.
class BasePlayerController : public Component {
public:
  float viewAngle = 0, viewDistance = 0;

private:
  FIELDS(BasePlayerController, viewAngle, viewDistance)
};

}  // namespace Varnholt
