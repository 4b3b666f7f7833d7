/*
 * Keeps the device from going to sleep, then loads the scene Services_initialize, where the game
 * goes on.
 */
#include "game/startup/startup.h"

#include "engine/app/platform.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

void Startup::OnStart() {
  Device::SetSleepless(true);
  AddressableSceneManager::LoadNewScene(SceneName::Services_initialize);
}

}  // namespace Varnholt
