#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Bobs up and down around its parent, or around its own place where there is none.
class Floating : public Component {
public:
  void OnFrame() override;

private:
  float floatSpeed = 2, floatHeight = 0.5f;
  FIELDS(Floating, floatSpeed, floatHeight)

  Vec3 offset{0};
};

}  // namespace Varnholt
