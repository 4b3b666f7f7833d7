#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Marks a monster that drops a boss's items when it dies.
class ObjectNeedDropItemOnDie : public Component {
  FIELDS(ObjectNeedDropItemOnDie)
};

}  // namespace Varnholt
