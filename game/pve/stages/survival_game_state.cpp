#include "game/pve/stages/survival_game_state.h"

namespace Varnholt {

void SurvivalGameState::StopAllGroupSpawnOnEndGame() {}
Task<> SurvivalGameState::InitState() { co_return; }

}  // namespace Varnholt
