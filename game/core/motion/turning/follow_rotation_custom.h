#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Turns as another object does, about the chosen axes of the world.
class FollowRotationCustom : public Component {
public:
  void OnFrame() override;

private:
  Ref<Node> target;
  bool followX = false, followY = true, followZ = false;
  FIELDS(FollowRotationCustom, target, followX, followY, followZ)
};

}  // namespace Varnholt
