#include "game/startup/startup.h"

#include "game/core/addressable_scene_manager.h"

namespace Varnholt {

void Startup::OnStart() { AddressableSceneManager::LoadNewScene("CloudInitializeScene"); }

}  // namespace Varnholt
