#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Marks an object for those who balance the game; does nothing by itself.
class GDBalanceHelper : public Component {
  FIELDS(GDBalanceHelper)
};

}  // namespace Varnholt
