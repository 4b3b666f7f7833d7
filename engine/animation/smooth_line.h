/// A smooth line through given points that never swings beyond them: what stands at the ends of a motion rests there.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

class SmoothLine {
public:
  /// In order of time. A closed line comes back to its first point after `period`.
  void Add(float time, float value) { points.push_back({time, value, 0}); }
  void Settle(float period = 0);
  /// Clamped at both ends.
  float At(float time) const;
  bool IsEmpty() const { return points.empty(); }

private:
  struct Point {
    float time, value, slope;
  };
  static float Between(const Point& a, const Point& b, float time);
  std::vector<Point> points;
  float period = 0;
};

}  // namespace Engine
