#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Keeps the camera of its object from showing more sea than land when the squad walks to the rim of a map.
class BattleCameraConfiner : public Component {
public:
  /// Once a map stands under the environment root.
  void Init();

private:
  Vec3 padding{0};  // how far inside the ground's box the middle of the picture stays
  FIELDS(BattleCameraConfiner, padding)
};

}  // namespace Varnholt
