#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// The arc of a jump between two points of a map. While one of them is missing, it is only the place of its object.
class CrabJumpPath : public Component {
public:
  Ref<Node> A, B;
  float arcByDistance = 0.4f, arcAdd = 0;  // how high the control point lies: a share of the distance, and metres
  Vec3 upDir = up;

  Vec3 ControlPoint() const;
  /// From 0 to 1.
  Vec3 GetPoint(float t) const;
  float GetApproxLength(int samples) const;
  /// Makes the ends that are missing.
  void Reset();

private:
  FIELDS(CrabJumpPath, A, B, arcByDistance, arcAdd, upDir)
};

}  // namespace Varnholt
