#include "game/startup/cloud_initializer.h"

#include "game/backend/remote_config_sdk.h"
#include "game/core/addressable_scene_manager.h"

namespace Varnholt {

Routine CloudInitializer::LeadOn() {
  co_await Until([] { return Qov::RemoteConfigSDK::Instance()->loaded; });
  AddressableSceneManager::LoadNewScene("InitialScene");
}

}  // namespace Varnholt
