#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Rectangle;
}

namespace Varnholt {

/// Comes smoothly after another element of the same group, in place and size.
class GlideTo : public Component {
public:
  void OnLate() override;

private:
  Ref<Rectangle> target;
  float speed = 16;  // parts of the rest of the way in a second
  FIELDS(GlideTo, target, speed)
};

}  // namespace Varnholt
