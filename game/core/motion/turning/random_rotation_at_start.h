#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Faces any way.
class RandomRotationAtStart : public Component {
public:
  void OnStart() override;

private:
  float originXRot = -90;  // degrees
  FIELDS(RandomRotationAtStart, originXRot)
};

}  // namespace Varnholt
