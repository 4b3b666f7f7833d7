#pragma once
#include "engine/graphics/camera.h"
#include "game/core/names.h"

namespace Varnholt {

/// A second camera that zooms with another one, but doesn't pan.
class CameraClone : public Component {
public:
  /// A camera that looks down also sinks as it zooms, and its height decides how far a finger drags: that goes along.
  void UpdateZPosFollowTargetCam();

  Ref<Camera> targetCam, cam;
  FIELDS(CameraClone, targetCam, cam)
};

}  // namespace Varnholt
