#pragma once
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

/// A stage that the squad crosses land by land. It is won when its counted buildings have fallen; where it has
/// none, when every monster is dead.
class ExplorerGameState : public PVEGameState {
protected:
  Task<> InitState() override;

private:
  Routine WatchMonsters();

  FIELDS(ExplorerGameState)
};

}  // namespace Varnholt
