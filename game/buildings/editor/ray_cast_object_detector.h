#pragma once
#include "engine/graphics/camera.h"
#include "engine/physics/physics.h"
#include "game/core/names.h"

namespace Varnholt {

/// What lies in the world behind a pixel, the nearest first.
struct RayCastObjectDetector {
  static Found<RayHit> CastAllAtPos(Vec2 pos, const Camera& cam, LayerMask layerMask, float raycastDistance) {
    return RaycastAll(cam.ToRay(pos), raycastDistance, layerMask);
  }
  static Node* CastFirstObjAtPos(Vec2 pos, const Camera& cam, LayerMask layerMask, float raycastDistance) {
    const std::optional<RayHit> hit = Raycast(cam.ToRay(pos), raycastDistance, layerMask);
    return hit ? hit->collider->node : nullptr;
  }
};

}  // namespace Varnholt
