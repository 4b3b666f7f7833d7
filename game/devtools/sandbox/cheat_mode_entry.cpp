/*
 * Hands its map asset to the battle scene loader, under the cheat battle mode, as soon as it
 * starts.
 */
#include "game/devtools/sandbox/cheat_mode_entry.h"

#include "game/battle/battle_scene_loader.h"

namespace Varnholt {

void CheatModeEntry::OnStart() { BattleSceneLoader::instance->SetMapStuffs(BattleMode::CHEAT, mapStuffs); }

}  // namespace Varnholt
