#pragma once
#include "engine/figures/figure.h"
#include "game/core/names.h"

namespace Varnholt {

/// What a building leaves: its likeness sinks into the dust, and a heap stays.
class Rubble : public Component {
public:
  /// Both may be none; without `ownHeap` it is the one of the template.
  void Show(const Figure* building, const Ref<FigureModel>& ownHeap);

private:
  void EndCollapse() { Destroy(likeness->node); }

  Ref<Figure> likeness, heap;
  FIELDS(Rubble, likeness, heap)
  METHODS(Rubble, EndCollapse)
};

}  // namespace Varnholt
