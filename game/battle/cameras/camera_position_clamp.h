#pragma once
#include "engine/cameras/virtual_camera.h"
#include "game/core/names.h"

namespace Varnholt {

/// Keeps the virtual camera of its object above a rectangle: that of the zone in which the squad is.
class CameraPositionClamp : public Component, public CameraStage {
public:
  /// Both switch it on.
  void SetParemeter(float minX, float maxX, float minZ, float maxZ);
  void SetDefaultParemeter();

  void OnWake() override;
  void AfterPosition(Shot& shot) override;

private:
  float minX = -10, maxX = 10, minZ = -10, maxZ = 10;
  FIELDS(CameraPositionClamp, minX, maxX, minZ, maxZ)
};

}  // namespace Varnholt
