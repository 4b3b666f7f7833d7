#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Makes the image of its object as large as the texture behind its sprite, also when that changes.
class UIImageFollowTextureSize : public Component {
public:
  void OnStart() override;
  void OnFrame() override;

private:
  float scale = 1;
  FIELDS(UIImageFollowTextureSize, scale)
};

}  // namespace Varnholt
