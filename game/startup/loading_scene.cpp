#include "game/startup/loading_scene.h"

#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/input/keys.h"
#include "engine/services/analytics.h"
#include "engine/services/failure.h"
#include "engine/ui/label.h"
#include "game/backend/http/retry_handler.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/analytics/track.h"
#include "game/core/files/network_utils.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/loading_bar.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/texts/string_format.h"
#include "game/core/time/player_day.h"
#include "game/core/time/time_tracking.h"
#include "game/data/const_string.h"
#include "game/data/saves/core_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/startup/authentication_manager.h"
#include "game/startup/loading_config.h"
#include "game/startup/login_scene.h"

namespace Varnholt {

namespace {

using Qov::RemoteConfigSDK;

constexpr float firstWaitToRetry = 0.3f;  // seconds

/// What it says, and its kind.
std::pair<std::string, std::string> Describe(const std::exception_ptr& failure) {
  try {
    std::rethrow_exception(failure);
  } catch (const std::exception& error) {
    return {error.what(), CleanTypeName(typeid(error))};
  } catch (...) {
    return {"unknown error", "unknown"};
  }
}

void RecordOpenDay() {
  const std::string today = StringFormat::DateTimeToString(PlayerDay::Date(), StringFormat::DateTimeFormat::OnlyDate);
  if (LoadingScene::GetDayOpen() == today) return;
  const int days = Preferences::GetInt(EventName::day_diff) + 1;
  Preferences::SetText(PlayerPrefsKey::DAY_OPEN, today);
  Preferences::SetInt(EventName::day_diff, days);
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogUserProperty(EventName::day_diff, days);
}

}  // namespace

void LoadingScene::Report(const std::exception_ptr& failure) {
  LogFailure("Exception", failure);
  if (!Qov::ExceptionHelper::IsNetworkError(failure)) CrashReports::Get().Record(failure);
}

// ---- the whole of it

void LoadingScene::OnStart() {
  ShowUserId(CoreData::Instance()->globalData.userId);
  AuthenticationManager::Instance()->onUserLoginVerifySuccess.Add(this, &LoadingScene::ShowUserId);
}

void LoadingScene::ShowUserId(const std::string& id) {
  txtUserId->SetText(id.empty() ? "" : Localized("LOADING_USER_ID", {id}));
}

void LoadingScene::OnQuit() { Track(EventName::splash_scene_application_quit, {}); }

bool LoadingScene::IsNewUser() { return !Preferences::Has(PlayerPrefsKey::DAY_OPEN); }
std::string LoadingScene::GetDayOpen() { return Preferences::GetText(PlayerPrefsKey::DAY_OPEN); }
bool LoadingScene::IsPassFtue() { return CoreData::Instance()->globalData.IsPassFTUE(); }

void LoadingScene::Load() {
  CacheGameConfigs::Get().dontLoadConfigInEditor = loadingConfig->dontLoadConfigInEditor;
  loginScene = Find<LoginScene>();
  loadingBar = Find<LoadingBar>();
  Log("PersistentDataPath: " + Files::Persistent());
  retryHandler = std::make_shared<Qov::RetryHandler>(std::make_shared<PlainHttpHandler>(), firstWaitToRetry);
  TrackForBackendToo(EventName::splash_scene_appear, {{EventParam::duration, TimeTracking::SecondsSinceOpen()}});
  DownloadMetadata();
  RecordOpenDay();
}

Task<> LoadingScene::DownloadMetadata() {
  const LoadingConfigSet& configSet = loadingConfig->GetConfigSet();
  const float start = TimeTracking::SecondsSinceOpen();
  const bool isFirst = !Preferences::Has("FTUE_load");
  if (isFirst) Preferences::SetInt("FTUE_load", 1);
  // On later runs only.
  auto logEvent = [isFirst](const char* event, const CoreAnalytic::Parameters& parameters) {
    if (!isFirst) CoreAnalytic::SafeLogEvent(false, event, parameters);
  };

  loadingBar->SetPercent(Localized("LOADING_TABLES"), 0);
  loadingBar->RunToPercent(0.2f);
  metadataUrl = configSet.metadataUrl;
  battleDesignUrl = configSet.battleDesignUrl;
  co_await LoadRemoteConfig();
  if (!IsAlive()) co_return;
  Track(EventName::splash_scene_load_remote_config, {{EventParam::duration, TimeTracking::SecondsSinceOpen() - start}});
  logEvent(EventName::FTUE_load_config, {{EventParam::duration, TimeTracking::SecondsSinceOpen() - start}});

  const float remoteDone = TimeTracking::SecondsSinceOpen();
  const bool useLocalConfig = UseLocalConfig();
  std::exception_ptr failure;
  try {
    std::vector<Task<>> both;
    both.push_back(LoadAllGameConfig(configSet, metadataUrl, remoteDone, start, useLocalConfig));
    both.push_back(LoadBattleDesignConfig(configSet, battleDesignUrl, remoteDone, useLocalConfig));
    co_await All(std::move(both));
  } catch (...) {
    failure = std::current_exception();
  }
  if (!IsAlive()) co_return;
  const float duration = TimeTracking::SecondsSinceOpen() - remoteDone;
  if (failure) {
    Report(failure);
    logEvent(EventName::FTUE_load_config_failed,
             {{EventParam::exception, Describe(failure).first}, {EventParam::duration, duration}});
    co_return OfferAnotherTry(Describe(failure).second, TimeTracking::SecondsSinceOpen() - start);
  }
  logEvent(EventName::FTUE_load_config_success, {{EventParam::duration, duration}});
  Log("the configuration is loaded");
  loadingBar->RunToPercent(1, [this] { HandOver(); });
  loginScene->HandleLogin();
}

void LoadingScene::OfferAnotherTry(const std::string& failure, float duration) {
  Track(EventName::splash_scene_toast_reload_config,
        {{EventParam::duration, duration}, {EventParam::exception, failure}});
  NotificationController::instance->Initialize()
      .SetErrorTitle()
      .SetText(Localized("NOTIF_TABLES_FAILED"))
      .WithYesButton(Localized("OK"), {this, [this] { DownloadMetadata(); }})
      .Show();
}

void LoadingScene::HandOver() {
  node->SetActive(false);
  loginScene->node->SetActive(true);
  loginScene->OnLoadingComplete();
}

void LoadingScene::RunLoadingBar() {
  if (loadingBar && IsPassFtue()) loadingBar->RunToPercent(0.8f);
}

// ---- what the remote values say of it

Task<> LoadingScene::LoadRemoteConfig() {
  Log("Check metadata...");
  co_await Until([] { return RemoteConfigSDK::Instance()->loaded; });
  if (!IsAlive()) co_return;
  const Qov::RemoteConfigData& values = RemoteConfigSDK::Values();
  if (values.useRemoteMetadataUrl) {
    metadataUrl = values.MetadataUrl;
    battleDesignUrl = values.battleDesignUrl;
  }
  Preferences::SetInt(PlayerPrefsKey::ROUND_REPAIR_CASTLE, values.roundPlayToRepairCastle);
  LocalizationManager::instance->LoadRemoteLocalizationUrl(NetworkUtils::FullAddress(values.LocalizationUrl));
}

bool LoadingScene::UseLocalConfig() const {
  const Qov::RemoteConfigData& values = RemoteConfigSDK::Values();
  if (loadingConfig->UseLocalMetadata()) return true;
  if (IsDeveloperRun()) return false;  // developers say so in the settings
  const bool isFirstLoad = !CoreData::Instance()->globalData.IsRequireLogin();
  return values.useEmbedConfig || (isFirstLoad && values.useEmbedConfigForFirstLoad);
}

}  // namespace Varnholt
