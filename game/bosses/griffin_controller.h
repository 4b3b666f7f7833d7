#pragma once
#include "game/combat/base_character_controller.h"

namespace Varnholt {

/// The boss that sleeps on a building until heroes come near.
class GriffinController : public BaseCharacterController {
  FIELDS(GriffinController)
};

}  // namespace Varnholt
