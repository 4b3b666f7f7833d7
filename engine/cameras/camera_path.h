/// A smooth line through some points, for a camera to ride along. It moves and turns with its object.
#pragma once
#include "engine/scenes/component.h"

namespace Engine {

class CameraPath : public Component {
public:
  std::vector<Vec3> points;
  bool isRing = false;  // goes on from the last point to the first

  /// The place in the world after that share of the way, from 0 to 1; each piece between two points takes as long.
  Vec3 At(float share) const;

  FIELDS(CameraPath, points, isRing)
};

}  // namespace Engine
