/*
 * Tells by the active scene's name whether this is the campaign test; without an active scene the
 * answer is false.
 */
#include "game/battle/global_game_state_manager.h"

#include "engine/scenes/scenes.h"

namespace Varnholt {

bool GlobalGameStateManager::IsInCampaignTestScene() {
  return ActiveScene() && ActiveScene()->Name() == "CampaignTest";
}

}  // namespace Varnholt
