/*
 * Reads a place off a Catmull-Rom curve in the object's own space, and turns it into a world
 * position last.
 */
#include "engine/cameras/camera_path.h"

namespace Engine {

Vec3 CameraPath::At(float share) const {
  int count = int(points.size()), pieces = isRing ? count : count - 1;
  if (pieces < 1) return node->ToWorld(count ? points[0] : Vec3(0));

  float place = (isRing ? share - std::floor(share) : std::clamp(share, 0.0f, 1.0f)) * float(pieces);
  // At share 1 four open points give place 3, past the last piece; the limit makes it piece 2 with
  // t = 1, the last point itself.
  int piece = std::min(int(place), pieces - 1);
  float t = place - float(piece);
  auto point = [&](int number) {
    return points[size_t(isRing ? (number + count) % count : std::clamp(number, 0, count - 1))];
  };
  Vec3 before = point(piece - 1), from = point(piece), to = point(piece + 1), after = point(piece + 2);
  Vec3 leaving = (to - before) * 0.5f, arriving = (after - from) * 0.5f;
  float t2 = t * t, t3 = t2 * t;
  return node->ToWorld(from * (2 * t3 - 3 * t2 + 1) + leaving * (t3 - 2 * t2 + t) + to * (3 * t2 - 2 * t3) +
                       arriving * (t3 - t2));
}

}  // namespace Engine
