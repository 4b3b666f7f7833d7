#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// The bomb that the gun master throws. Any shield destroys it.
class GunMasterUltimateBomb : public Component {
  FIELDS(GunMasterUltimateBomb)
};

}  // namespace Varnholt
