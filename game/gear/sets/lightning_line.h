#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Line;
}

namespace Varnholt {

/// A flash between two places. It zigzags, and takes another shape many times a second.
class LightningLine : public Component {
public:
  void Show(Vec3 from, Vec3 to);

  void OnFrame() override;

private:
  void Bend();

  std::vector<Ref<Line>> lines;  // one over the other, in world space
  float sway = 0.5f;             // metres to the side, at most
  float timeOfShape = 0.05f;     // seconds
  FIELDS(LightningLine, lines, sway, timeOfShape)

  Vec3 start{0}, end{0};
  float timeLeft = 0;
};

}  // namespace Varnholt
