#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// What leads on from the player's island.
class IslandWays : public Component {
private:
  void GoHome();
  void ShowLeague();
  void ShowMatchMaking();
  FIELDS(IslandWays)
  METHODS(IslandWays, GoHome, ShowLeague, ShowMatchMaking)
};

}  // namespace Varnholt
