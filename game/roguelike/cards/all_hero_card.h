#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Marks the object of a scene under which the cards of all heroes lie.
class AllHeroCard : public Component {
  FIELDS(AllHeroCard)
};

}  // namespace Varnholt
