/*
 * Scales its node once, by the bounds of the figure above it.
 */
#include "game/core/look/painted_shadow.h"

#include "engine/figures/figure.h"

namespace Varnholt {

constexpr float beyondFigure = 1.25f;

void PaintedShadow::OnStart() {
  auto* figure = node->GetInParents<Figure>();
  if (!figure) return;
  Vec3 size = figure->WorldBounds().Size();
  // A figure 2 by 4 wide gives 3 * 1.25 = 3.75; under a parent of scale 2 that becomes 1.875.
  node->SetLocalScale((size.x + size.z) / 2 * beyondFigure / node->Parent()->Scale().x);
}

}  // namespace Varnholt
