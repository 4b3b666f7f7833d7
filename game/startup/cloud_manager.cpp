/*
 * Starts the cloud library, gets the remote values going and decides whether the player may go on.
 * InitCloud checks the library and takes the ready or the missing path; both end in
 * AfterInitCloud, so the start goes on without the cloud too. CheckMaintainance then waits for the
 * values and opens the next scene if IsOpen finds neither maintenance nor an app that is too old.
 * CheckAgain repeats that test on request, without changing scenes.
 */
#include "game/startup/cloud_manager.h"

#include "engine/app/platform.h"
#include "engine/assets/text_asset.h"
#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/format/number.h"
#include "engine/loop/loop.h"
#include "engine/services/failure.h"
#include "engine/services/remote_values.h"
#include "engine/services/sign_in.h"
#include "game/backend/http/network_checker.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/ads/app_store.h"
#include "game/core/analytics/attribution_manager.h"
#include "game/core/analytics/facebook_init.h"
#include "game/core/analytics/track.h"
#include "game/core/files/network_utils.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/time_tracking.h"
#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

using Qov::RemoteConfigSDK;

void CloudManager::OnWake() {
  RegisterOrDestroySelf();
  node->KeepAcrossScenes();
}

// ---- the services

Task<> CloudManager::InitCloud() {
  const float start = TimeTracking::SecondsSinceOpen();
  TrackForBackendToo(EventName::splash_scene_init_cloud);
  // Stays Unknown when Check throws, which leads to the missing path below.
  CloudStatus status = CloudStatus::Unknown;
  try {
    status = co_await CloudLibrary::Get().Check();
  } catch (const std::exception&) {
    LogFailure("InitCloud", std::current_exception());
  }
  // The manager may have been destroyed during the wait, and what follows uses its members.
  if (!IsAlive()) co_return;
  const float duration = TimeTracking::SecondsSinceOpen() - start;
  if (status == CloudStatus::Available)
    OnCloudReady(duration);
  else
    OnCloudMissing(duration, EnumToText(TypeOf<CloudStatus>(), int64_t(status)));
  AfterInitCloud();
}

void CloudManager::OnCloudReady(float duration) {
  TrackForBackendToo(EventName::splash_scene_init_cloud_done, {{EventParam::duration, duration}});
  auth = &AccountSignIn::Get();
  remoteConfig = &RemoteValues::Get();
  remoteConfig->source = NetworkUtils::FullAddress(remoteValuesUrl);
  if (RemoteConfigSDK::Exists()) RemoteConfigSDK::Instance()->Init(*remoteConfig);
  // Set last, when auth and remoteConfig are in place. On the missing path it stays false.
  initialized = true;
}

void CloudManager::OnCloudMissing(float duration, const std::string& status) {
  TrackForBackendToo(EventName::splash_scene_init_cloud_fail,
                     {{EventParam::duration, duration},
                      {EventParam::status, status},
                      {EventParam::internet_reachability, Device::ReachabilityName()},
                      {EventParam::is_network_available,
                       Qov::NetworkChecker::Exists() && Qov::NetworkChecker::Instance()->IsNetworkAvailable()}});
  // The gates wait for the SDK's values on this path as well, so it is started even without the
  // service.
  if (RemoteConfigSDK::Exists()) RemoteConfigSDK::Instance()->InitWithoutService();
}

void CloudManager::AfterInitCloud() {
  if (FacebookInit::instance) FacebookInit::instance->InitializeFacebook();
  if (AttributionManager::instance) AttributionManager::instance->OnCloudServicesReady();
  CheckMaintainance();
}

const CloudApp& CloudManager::SetDevelopmentEnvironment() {
  return CloudLibrary::Get().AddApp("Development", developmentConfig->text);
}

// ---- the gates

static bool HaveValuesLoaded() { return RemoteConfigSDK::Exists() && RemoteConfigSDK::Instance()->loaded; }

Task<> CloudManager::CheckMaintainance() {
  // No scene opens until the SDK exists and has its values, since the gates are judged by them.
  co_await Until(HaveValuesLoaded);
  if (IsAlive() && IsOpen()) AddressableSceneManager::LoadNewScene(SceneName::Init_After_Services);
}

Task<bool> CloudManager::CheckAgain() {
  // Without a service remoteConfig is null, and the gates are judged by the values at hand, as
  // they are after a successful fetch.
  if (remoteConfig && remoteConfig->Info().status != RemoteValues::Status::Success) {
    RemoteConfigSDK::Instance()->InitRemoteConfig();
    co_await Until(HaveValuesLoaded);
  }
  co_return IsAlive() && IsOpen();
}

bool CloudManager::IsOpen() {
  // Maintenance goes before the version, so one call shows at most one box.
  if (!RemoteConfigSDK::Values().maintainance) return CheckVersion();
  Box("NOTIF_MAINTAIN", "NOTIF_MAINTAIN_NOTE").WithYesButton(Localized("NOTIF_MAINTAIN_BUTTON"), Quit).Show();
  return false;
}

bool CloudManager::CheckVersion() {
  const std::optional<Version> oldest = Version::Parse(RemoteConfigSDK::Values().minVersion);
  const std::optional<Version> own = Version::Parse(Device::AppVersion());
  // A version that can't be read lets the player in. With 1.3.0 as the oldest, 1.2.9 is stopped
  // and 1.3.0 passes.
  if (!oldest || !own || *own >= *oldest) return true;
  // The button calls CheckVersion again after opening the store, so the box comes back as long as
  // the app is too old.
  Box("NOTIF_UPGRADE_TITLE", "NOTIF_UPGRADE_NOTE")
      .WithYesButton(Localized("NOTIF_UPGRADE_BUTTON"), {this, [this] { GoToAppStore(), CheckVersion(); }})
      .Show();
  return false;
}

NotificationController& CloudManager::Box(const char* title, const char* text) {
  return NotificationController::instance->Initialize()
      .WithoutExitButton()
      .WithTitle(Localized(title), false)
      .SetText(Localized(text));
}

void CloudManager::GoToAppStore() { Device::OpenAddress(GetAsset<AppStore>("app_store").page); }

}  // namespace Varnholt
