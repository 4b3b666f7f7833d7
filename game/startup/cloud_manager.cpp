#include "game/startup/cloud_manager.h"

#include "engine/services/service.h"
#include "game/backend/remote_config_sdk.h"
#include "game/core/attribution_manager.h"
#include "game/core/facebook_init.h"

namespace Varnholt {

Task<> CloudManager::InitCloud() {
  bool isComplete = co_await CloudLibrary::Get().Check();
  if (!IsAlive()) co_return;
  initialized = isComplete;
  if (Qov::RemoteConfigSDK::Exists())
    initialized ? Qov::RemoteConfigSDK::Instance()->Init() : Qov::RemoteConfigSDK::Instance()->EndLoad();
  AfterInitCloud();
}

void CloudManager::AfterInitCloud() {
  if (FacebookInit::instance) FacebookInit::instance->InitializeFacebook();
  if (AttributionManager::instance) AttributionManager::instance->OnCloudServicesReady();
}

}  // namespace Varnholt
