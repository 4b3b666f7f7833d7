#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Walks to and fro in a menu: on only while it faces sideways, and never out of its room.
class MoveForwardInMenu : public Component {
public:
  void OnFrame() override;
  /// How deep in its room it stands: 0 in front, 1 at the back.
  float GetPercent() const;
  Vec3 ClampPosition(Vec3 point) const;

private:
  float speed = 0.02f;  // metres per frame at normal speed of the game
  float minX = -1, maxX = 1, minZ = -1, maxZ = 1;
  FIELDS(MoveForwardInMenu, speed, minX, maxX, minZ, maxZ)
};

}  // namespace Varnholt
