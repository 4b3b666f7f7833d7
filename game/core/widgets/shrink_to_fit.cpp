/*
 * Shrinks a column to its room in each frame: 500 wanted in 400 gives 0.8, and nothing is
 * enlarged.
 */
#include "game/core/widgets/shrink_to_fit.h"

#include "engine/ui/layout.h"

namespace Varnholt {

void ShrinkToFit::OnLate() {
  const float wanted = Get<Column>()->WantedSize(Axis::Vertical), room = AreaOf(*node).Height();
  const float scale = wanted > room ? room / wanted : 1;
  if (node->LocalScale().y != scale) node->SetLocalScale(scale);
}

}  // namespace Varnholt
