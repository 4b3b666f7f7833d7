#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Whose work is in the game.
class CreditPopup : public Component {
  FIELDS(CreditPopup)
};

}  // namespace Varnholt
