#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Rectangle;
}

namespace Varnholt {

/// A reel: a strip of at least four children that runs to the left without end, and stops on its middle.
class LoopPosition : public Component {
public:
  void OnWake() override;
  void StartMoving();
  void StopMoving(std::function<void()> onComplete);

private:
  Routine Run();
  Routine Brake(std::function<void()> onComplete);
  void Move();

  float spacing = 100;
  float maxVelocity = 1000, acceleration = 1000;  // units per second, and per second again
  FIELDS(LoopPosition, spacing, maxVelocity, acceleration)
  METHODS(LoopPosition, StartMoving)

  Ref<Rectangle> rect;
  float endX = 0, velocity = 0;
  RoutineHandle moving;
};

}  // namespace Varnholt
