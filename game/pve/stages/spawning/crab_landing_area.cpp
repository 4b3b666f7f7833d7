/*
 * Draws a random point from a disc or box around a node. The spot follows the node's transform,
 * but the height is the node's own plus yOffset.
 */
#include "game/pve/stages/spawning/crab_landing_area.h"

#include "engine/random/random.h"

namespace Varnholt {

constexpr float leastWidth = 0.0001f;

Vec3 GroundArea::RandomPointAround(const Node& middle) const {
  Vec2 spot(0);
  if (shape == AreaShape::Circle) {
    spot = engineRandom.InDisc() * std::max(radius, 0.0f);
  } else if (shape == AreaShape::Box) {
    // A size of 0 or less becomes a sliver, so the range is never reversed; a size of 4 gives -2
    // to 2.
    const Vec2 half = glm::max(Vec2(size.x, size.z), leastWidth) / 2.0f;
    spot.x = engineRandom.Float(-half.x, half.x);
    spot.y = engineRandom.Float(-half.y, half.y);
  } else {
    return middle.Position();
  }
  Vec3 point = middle.ToWorld({spot.x, 0, spot.y});
  point.y = middle.Position().y + yOffset;
  return point;
}

}  // namespace Varnholt
