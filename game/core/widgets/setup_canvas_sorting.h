#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Canvas;
}

namespace Varnholt {

/// Lifts a canvas before or behind the others.
class SetupCanvasSorting : public Component {
public:
  void OnStart() override;

private:
  Ref<Canvas> canvas;  // the nearest one around it unless set
  int layerSort = 0;
  FIELDS(SetupCanvasSorting, canvas, layerSort)
};

}  // namespace Varnholt
