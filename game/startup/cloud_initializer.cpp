#include "game/startup/cloud_initializer.h"

#include "game/core/addressable_scene_manager.h"

namespace Varnholt {

void CloudInitializer::OnStart() { AddressableSceneManager::LoadNewScene("InitialScene"); }

}  // namespace Varnholt
