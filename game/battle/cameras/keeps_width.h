#pragma once
#include "engine/cameras/virtual_camera.h"
#include "game/core/names.h"

namespace Varnholt {

/// On a screen that is longer than 9 by 16 its virtual camera shows more above and below, and no less to the sides.
class KeepsWidth : public Component, public CameraStage {
public:
  void AfterPosition(Shot& shot) override;

private:
  FIELDS(KeepsWidth)
};

}  // namespace Varnholt
