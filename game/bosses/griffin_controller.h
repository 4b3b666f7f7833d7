#pragma once
#include "game/monsters/base_monster.h"

namespace Varnholt {

/// The boss that sleeps on a building until heroes come near.
class GriffinController : public BaseMonster {
  FIELDS(GriffinController)
};

}  // namespace Varnholt
