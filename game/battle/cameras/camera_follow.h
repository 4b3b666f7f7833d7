#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Moves a camera within a rectangle as its target moves over a map whose middle is the origin: both are at the same
/// share of their way from side to side.
class CameraFollow : public Component {
public:
  Ref<Node> target;

  void OnWake() override;
  void OnFrame() override;

private:
  Vec3 Goal() const;

  float followSpeed = 10;  // units a second
  Vec3 camPosOffset{0};    // y above the target; z is added to that of the rectangle
  float maxX = 0, minX = 0, maxZ = 0, minZ = 0;
  float mapSizeX = 1, mapSizeZ = 1;
  bool isFixedY = false;
  float overrideY = 0, _cachedY = 0;  // the fixed height; the second one where the first is 0
  bool isLimitCamPosZ = false;
  float limitCamPosZ = 0;  // the least z
  FIELDS(CameraFollow, target, followSpeed, camPosOffset, maxX, minX, maxZ, minZ, mapSizeX, mapSizeZ, isFixedY,
         overrideY, _cachedY, isLimitCamPosZ, limitCamPosZ)

  Vec3 camPos{0};
};

}  // namespace Varnholt
