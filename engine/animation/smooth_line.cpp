/*
 * Draws a smooth curve through points added in order of time. `Settle` computes the slopes once
 * after the last `Add`, and `At` then finds the stretch and blends its two ends.
 */
#include "engine/animation/smooth_line.h"

namespace Engine {

// A harmonic mean, which leans to the flatter side: 1 and 3 give 1.5. At a peak, a dip or beside a
// level stretch it is 0.
static float Steepness(float before, float after) {
  return before * after <= 0 ? 0 : 2 * before * after / (before + after);
}

void SmoothLine::Settle(float closedAfter) {
  period = closedAfter;
  size_t count = points.size();
  if (period > 0 && count > 0) points.push_back({points[0].time + period, points[0].value, 0});
  auto rise = [&](size_t i) {
    return (points[i + 1].value - points[i].value) / std::max(points[i + 1].time - points[i].time, 1e-4f);
  };
  for (size_t i = 1; i + 1 < points.size(); ++i) points[i].slope = Steepness(rise(i - 1), rise(i));
  if (period > 0 && count > 1) points.front().slope = points.back().slope = Steepness(rise(count - 1), rise(0));
}

float SmoothLine::Between(const Point& a, const Point& b, float time) {
  float span = b.time - a.time, t = std::clamp((time - a.time) / std::max(span, 1e-4f), 0.0f, 1.0f);
  float u = 1 - t;
  return u * u * (1 + 2 * t) * a.value + u * u * t * span * a.slope + t * t * (3 - 2 * t) * b.value -
         t * t * u * span * b.slope;
}

float SmoothLine::At(float time) const {
  if (points.empty()) return 0;
  // With a first point at 0.2 and period 1, time 0.1 is looked up at 1.1, before the closing
  // point.
  if (period > 0 && time < points.front().time) time += period;
  for (size_t i = 1; i < points.size(); ++i)
    if (time <= points[i].time) return Between(points[i - 1], points[i], time);
  return points.back().value;
}

}  // namespace Engine
