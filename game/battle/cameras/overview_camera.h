#pragma once
#include "engine/cameras/virtual_camera.h"
#include "game/core/names.h"

namespace Varnholt {

/// Shows the whole island that raiders come to, and moves in on them while they land.
class OverviewCamera : public Component, public CameraStage {
public:
  void Show(const Bounds& island);

  void AfterPosition(Shot& shot) override;

private:
  float angle = 24;                        // of the lens, in degrees
  float stayTime = 1.9f, moveTime = 1.5f;  // seconds
  FIELDS(OverviewCamera, angle, stayTime, moveTime)

  Vec3 middle{0};
  float share = 0;  // 1: nothing but the island
};

}  // namespace Varnholt
