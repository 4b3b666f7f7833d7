#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// How far the camera of the player's island may be panned.
class CameraClamp : public Component {
public:
  /// With the box around the island.
  void Init(const Bounds& bounds);
  /// Its height stays.
  Vec3 ClampPosition(Vec3 position) const;

  Vec3 margin{0}, offset{0};  // added to the box's size and to its middle
  Ref<Node> clampObj;         // is kept in that middle; may be absent
  FIELDS(CameraClamp, margin, offset, clampObj)

private:
  Bounds _clampBounds;
};

}  // namespace Varnholt
