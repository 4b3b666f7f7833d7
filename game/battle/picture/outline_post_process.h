#pragma once
#include "game/battle/picture/camera_post_process.h"

namespace Varnholt {

/// Outlines whoever is hidden; a CameraOcclusionPass tells it who is where.
class OutlinePostProcess : public CameraPostProcess {
public:
  void OnFrame() override;

private:
  float thickness = 2, blurSize = 1;  // in pixels of a picture 540 wide
  FIELDS(OutlinePostProcess, thickness, blurSize)
};

}  // namespace Varnholt
