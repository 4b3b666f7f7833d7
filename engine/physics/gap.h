/// The distance between the cores of two bodies, by walking over the difference of the two bodies.
#pragma once
#include "engine/physics/body.h"

namespace Engine {

struct Gap {
  double distance = 0;  // 0: the cores overlap, and the points mean nothing
  glm::dvec3 onA{0}, onB{0};
  /// From B to A, of length 1; zero when they overlap.
  glm::dvec3 Direction() const { return distance > 0 ? (onA - onB) / distance : glm::dvec3(0); }
};

/// Stops as soon as it is clear that the gap is wider than `enough`, or not.
Gap GapBetween(const Body& a, const Body& b, double enough = -1);

}  // namespace Engine
