#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(SPEED_TYPE, MEDIUM, FAST)

/// Shows that a hero runs faster than usual.
class MovingVFX : public Component {
public:
  void SetSpeed(SPEED_TYPE speedType);

private:
  Ref<Node> lines, aura;
  FIELDS(MovingVFX, lines, aura)
};

}  // namespace Varnholt
