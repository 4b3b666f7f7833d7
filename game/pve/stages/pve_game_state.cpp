#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

Task<> PVEGameState::LoadMap() { co_return; }
void PVEGameState::BuildNavMesh() {}
void PVEGameState::CollectInfoMap() {}
Task<> PVEGameState::InitState() { co_return; }
Task<> PVEGameState::SetSpawnPos() { co_return; }
void PVEGameState::StartState() {}
Task<> PVEGameState::ShowStartGame() { co_return; }

}  // namespace Varnholt
