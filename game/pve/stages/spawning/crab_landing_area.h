#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(AreaShape, Box, Circle)

/// A patch of ground around an object.
struct GroundArea {
  AreaShape shape = AreaShape::Box;
  Vec3 size{0};  // of a box
  float radius = 0;
  float yOffset = 0;  // from the object to the points

protected:
  Vec3 RandomPointAround(const Node& middle) const;
};

/// Where the crabs of a CrabSpawnArea come down.
class CrabLandingArea : public Component, public GroundArea {
public:
  CrabLandingArea() : GroundArea{AreaShape::Circle, {3, 0.1f, 3}, 1.5f} {}
  Vec3 GetRandomPoint() const { return RandomPointAround(*node); }

private:
  FIELDS(CrabLandingArea, shape, size, radius, yOffset)
};

}  // namespace Varnholt
