#pragma once
#include "engine/ui/layout.h"
#include "game/core/names.h"

namespace Varnholt {

/// A grid whose last line stands in the middle, however short it is.
class CenteredGrid : public Grid {
public:
  void Arrange(Axis axis) override;
  FIELDS(CenteredGrid)
};

}  // namespace Varnholt
