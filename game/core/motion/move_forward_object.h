#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Flies straight on.
class MoveForwardObject : public Component {
public:
  void OnFrame() override;

private:
  float speed = 1;  // metres per second
  FIELDS(MoveForwardObject, speed)
};

}  // namespace Varnholt
