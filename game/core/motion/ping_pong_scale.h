#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Grows and shrinks without end.
class PingPongScale : public Component {
public:
  void OnFrame() override;

private:
  float a = 1, b = 1.1f;  // between these two
  float speed = 1;        // ways per second
  FIELDS(PingPongScale, a, b, speed)

  float percent = 0, sign = 1;
};

}  // namespace Varnholt
