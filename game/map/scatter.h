#pragma once
#include "engine/figures/figure_model.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Shore;
}

namespace Varnholt {

/// Strews flowers, stones and the like over the island that it is part of, beside its paths, the same way every time.
class Scatter : public Component {
public:
  void OnStart() override;

private:
  struct Strewn {
    std::vector<Ref<FigureModel>> figures;  // in turn
    int count = 0;
    Vec2 inland{0, 99};  // from and to, in metres from where the grass ends; the beach is below 0
    FIELDS(Strewn, figures, count, inland)
  };

  Ref<Node> scenery;  // the template of each, with a figure
  Ref<Shore> shore;
  Vec2 size{0};  // of the area around its object
  std::vector<Strewn> strewn;
  FIELDS(Scatter, scenery, shore, size, strewn)
};

}  // namespace Varnholt
