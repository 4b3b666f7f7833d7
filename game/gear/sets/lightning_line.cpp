/*
 * Draws a jagged line between two places and bends it anew whenever timeOfShape has run out, with
 * both ends fixed.
 */
#include "game/gear/sets/lightning_line.h"

#include "engine/particles/line.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"

namespace Varnholt {

constexpr float lengthOfZig = 0.7f;  // metres

void LightningLine::Show(Vec3 from, Vec3 to) {
  start = from;
  end = to;
  Bend();
}

void LightningLine::Bend() {
  timeLeft = timeOfShape;
  const Vec3 way = end - start, aside = Normalized(glm::cross(way, up)), above = Normalized(glm::cross(aside, way));
  // A way of 4 metres gives 5 parts, so 4 bends between the ends. The minimum of 2 leaves one bend
  // even in the shortest flash.
  const int zigs = std::max(int(glm::length(way) / lengthOfZig), 2);
  RandomSource chance;
  std::vector<Vec3> points{start};
  for (int i = 1; i < zigs; ++i) {
    const float swing = (i % 2 ? 1.0f : -1.0f) * chance.Float(0.35f, 1) * sway;
    // A quarter of a part either way keeps the bends in order along the line.
    const float along = (float(i) + chance.Float(-0.25f, 0.25f)) / float(zigs);
    points.push_back(start + way * along + aside * swing + above * chance.Float(-0.5f, 0.5f) * sway);
  }
  points.push_back(end);
  for (const Ref<Line>& line : lines) line->SetPoints(points);
}

void LightningLine::OnFrame() {
  timeLeft -= Time::Frame();
  if (timeLeft <= 0) Bend();
}

}  // namespace Varnholt
