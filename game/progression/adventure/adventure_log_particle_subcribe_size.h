#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Rectangle;
}

namespace Varnholt {

/// Spreads the particles beside it evenly over an element that changes its size.
class AdventureLogParticleSubcribeSize : public Component {
public:
  void OnFrame() override;

private:
  Ref<Rectangle> rect;
  FIELDS(AdventureLogParticleSubcribeSize, rect)
};

}  // namespace Varnholt
