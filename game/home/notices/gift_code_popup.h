#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Takes a code and hands over what it is worth.
class GiftCodePopup : public Component {
  FIELDS(GiftCodePopup)
};

}  // namespace Varnholt
