#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class MoveForwardInMenu;

/// The shadow of a figure that walks in a menu: further off it is smaller.
class UIShadowFollowCharacter : public Component {
public:
  void OnFrame() override;

private:
  float minScale = 1, maxScale = 1;
  Vec3 minPos{0}, maxPos{0};
  Ref<MoveForwardInMenu> moveForwardInMenu;
  FIELDS(UIShadowFollowCharacter, minScale, maxScale, minPos, maxPos, moveForwardInMenu)
};

}  // namespace Varnholt
