/*
 * Each frame works out a goal from the target's place on the map and takes a limited step toward
 * it, so the camera trails behind instead of jumping.
 */
#include "game/battle/cameras/camera_follow.h"

#include "engine/graphics/camera.h"
#include "engine/time/clock.h"

namespace Varnholt {

void CameraFollow::OnWake() {
  if (Camera* camera = MainCamera()) camera->keepsDepth = true;
}

void CameraFollow::OnFrame() {
  if (!target) return;
  camPos = Goal();
  node->SetPosition(MoveToward(node->Position(), camPos, followSpeed * Time::Frame()));
}

// The origin is the middle, so half the size is added first: at size 40, place -20 gives 0, place
// 0 gives 0.5, and place 30 is held at 1.
static float ShareOfMap(float place, float size) { return std::clamp((place + size / 2) / size, 0.0f, 1.0f); }

Vec3 CameraFollow::Goal() const {
  const Vec3 place = target->Position();
  const float fixedHeight = overrideY != 0 ? overrideY : _cachedY;
  const float z = Lerp(minZ, maxZ, ShareOfMap(place.z, mapSizeZ)) + camPosOffset.z;
  // The limit is applied after the offset, so camPosOffset.z can't push the camera below it.
  return {Lerp(minX, maxX, ShareOfMap(place.x, mapSizeX)), isFixedY ? fixedHeight : place.y + camPosOffset.y,
          isLimitCamPosZ ? std::max(z, limitCamPosZ) : z};
}

}  // namespace Varnholt
