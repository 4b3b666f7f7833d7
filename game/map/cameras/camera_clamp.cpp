/*
 * Holds positions inside a box on x and z, which Init has to set first.
 */
#include "game/map/cameras/camera_clamp.h"

#include "engine/scenes/node.h"

namespace Varnholt {

void CameraClamp::Init(const Bounds& bounds) {
  // A negative margin can't turn the box inside out: size 10 with margin -12 leaves just the
  // middle.
  const Vec3 middle = bounds.Center() + offset, half = glm::max(bounds.Size() + margin, Vec3(0)) / 2.0f;
  _clampBounds = {middle - half, middle + half};
  if (clampObj) clampObj->SetPosition({middle.x, clampObj->Position().y, middle.z});
}

Vec3 CameraClamp::ClampPosition(Vec3 position) const {
  const Vec3 inside = glm::clamp(position, _clampBounds.min, _clampBounds.max);
  return {inside.x, position.y, inside.z};
}

}  // namespace Varnholt
