/*
 * Gives the set canvas, or else the nearest surrounding one, its order at start.
 */
#include "game/core/widgets/setup_canvas_sorting.h"

#include "engine/ui/canvas.h"

namespace Varnholt {

void SetupCanvasSorting::OnStart() {
  if (!canvas) canvas = node->GetInParents<Canvas>();
  if (canvas) canvas->SetOrder(layerSort);
}

}  // namespace Varnholt
