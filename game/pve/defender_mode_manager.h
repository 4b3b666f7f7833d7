#pragma once
#include "game/core/singleton.h"
#include "game/pve/stages/defender_game_state.h"

namespace Varnholt {

/// Holds the map of a battle in which the crystal is defended; no other battle has one.
class DefenderModeManager : public Singleton<DefenderModeManager> {
public:
  Ref<DefenderGameState> state;

  DefenderGameState* State() const { return state.Get(); }

private:
  FIELDS(DefenderModeManager)
};

}  // namespace Varnholt
