#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Rectangle;
}

namespace Varnholt {

/// Keeps something as high as what `bg` leaves free of `wrapper`: the mist over the way that lies ahead.
class AdventureLogSliderSubscribe : public Component {
public:
  void OnFrame() override;

private:
  Ref<Rectangle> handleImage, wrapper, bg;
  float offset = 0;
  FIELDS(AdventureLogSliderSubscribe, handleImage, wrapper, bg, offset)
};

}  // namespace Varnholt
