/*
 * Decides when ads may show and carries their outcome back to whoever asked. Waking starts a wait
 * for the cloud services, after which the network is set up and the first ads are loaded. A
 * request stores its callback in a member, and a later network event answers through it, so there
 * is room for one open request of each kind. Both kinds share nextAdsTime: closing either ad sets
 * when the next interstitial may come. Each end of an ad also asks for a replacement.
 */
#include "game/core/ads/ads_manager.h"

#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/reflection/static.h"
#include "engine/time/clock.h"
#include "game/core/ads/ads_mediation.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/startup/cloud_manager.h"

namespace Varnholt {

namespace {

constexpr float secondsBeforeFirstLoad = 0.3f;

struct Rounds {
  bool isShowAdsThisRound = true;  // of two due interstitials in a row only the first shows
};
Static<Rounds> rounds;

}  // namespace

// ---- start

void AdsManager::OnWake() {
  Singleton::OnWake();
  // A duplicate that isn't the singleton must not set up the network or load ads a second time.
  if (IsSingleton()) StartRoutine(WaitForCloud());
}

Routine AdsManager::WaitForCloud() {
  co_await Until([] { return CloudManager::instance && CloudManager::instance->initialized; });
  Init();
}

// The timer starts before the network is checked, so the first start is recorded even where there
// are no ads. A mediation network needs remoteData before its Init, which copies the ad units from
// it. isInitialized stays false without a network, and ShowNotAvailable relies on that before it
// uses adn.
void AdsManager::Init() {
  StartRoutine(SetTimerAtStart());
  if (!adn) return LogError("init ads failed");
  if (auto* mediation = dynamic_cast<AdsMediation*>(adn.Get())) mediation->remoteData = remoteData;
  adn->Init();
  isInitialized = true;
  StartRoutine(IELoadAdData(secondsBeforeFirstLoad, true));
}

// Waits for the saved data, since that tells whether this is the first start. The flag is cleared
// and saved at once, so the next start takes delayBetweenFS instead of delayBeforeFirstFS.
Routine AdsManager::SetTimerAtStart() {
  co_await Until([] { return CoreData::Exists(); });
  CoreData& settings = *CoreData::Instance();
  SetNextAdsTime(settings.globalData.isFirstOpen ? Since::FirstStart : Since::Interstitial);
  settings.globalData.isFirstOpen = false;
  settings.SaveAllData();
}

// Counts from the present game time. With the default delays, a rewarded video that closes at 100
// sets 115, and an interstitial is due only after 115, not at it.
void AdsManager::SetNextAdsTime(Since since) {
  nextAdsTime = Time::Game() + (since == Since::FirstStart     ? adsData.delayBeforeFirstFS
                                : since == Since::Interstitial ? adsData.delayBetweenFS
                                                               : adsData.delayBetweenRVAndFS);
}

// Asks for an interstitial unless one is ready or on its way; isLoadingInterstitialAds prevents a
// second request until the network reports success or failure. Only the first load goes on to the
// rewarded video, which is later reloaded by its own events. A failure in the interstitial part
// ends the routine before that.
Routine AdsManager::IELoadAdData(float delay, bool isFirstLoad) {
  if (delay > 0) co_await Seconds(delay);
  try {
    if (adn->IsInterstitialAdsAvailable()) {
      isLoadingInterstitialAds = false;
    } else if (!isLoadingInterstitialAds) {
      isLoadingInterstitialAds = true;
      adn->CacheInterstitialAds();
    }
  } catch (const std::exception& error) {
    LogError(error.what());
    co_return;
  }
  if (!isFirstLoad) co_return;
  Log("Loading reward ads...");
  adn->CacheAdRewardVideo();
}

void AdsManager::OnPause(bool paused) {
  if (adn) adn->AppPause(paused);
}

// ---- rewarded videos

Task<bool> AdsManager::WatchRewardAds(VideoReward type, std::string placement) {
  // Makes the callback awaitable: the lambda keeps its own copy of the completion, so an answer
  // given during ShowRewardAds or by a later event ends the wait.
  Completion<bool> firstAnswer;
  auto answer = [firstAnswer](bool isWatched) mutable { firstAnswer.SetResult(isWatched); };
  ShowRewardAds(type, {this, answer}, placement);
  co_return co_await firstAnswer;
}

// The request is stored before anything can answer it, because both the direct paths and the
// network's events read onRewardCompleted and loc. In a developer run with ads debug on, the
// reward is paid at once without a video, and the missing ad info is tracked as an empty
// mediation.
void AdsManager::ShowRewardAds(VideoReward type, Callback<bool> onCompleted, const std::string& placement,
                               std::any reward, bool) {
  rewardType = type;
  rewardItem = std::move(reward);
  onRewardCompleted = std::move(onCompleted);
  loc = placement;
  if (IsDeveloperRun() && PlayerPrefsData::GetAdsDebug()) return CompleteAdRewarded(std::nullopt, loc);
  if (!adn || !adn->IsAdRewardVideoAvailable()) return ShowNotAvailable();
  Track("videoads_show_ready", loc, "");
  try {
    adn->ShowAdRewardVideo(placement);
    Track("videoads_show", loc, "");
  } catch (const std::exception&) {
    Track("videoads_show_notready", loc, "");
    ShowNotAvailable();
  }
}

// Every way in which a video can't be had ends here, and the asker still gets an answer: at once
// if there is no notification controller, otherwise when the box closes. AnswerNo gets its own
// copy of the callback, so a new request made meanwhile doesn't change who is told.
void AdsManager::ShowNotAvailable() {
  if (isInitialized) adn->CacheAdRewardVideo();  // for the next request
  if (!NotificationController::instance) return RewardedVideoAdSkipped();
  NotificationController::instance->Initialize()
      .WithTitle(Localized("NOTIF_NO_VIDEO_TITLE"), false)
      .SetText(Localized("NOTIF_NO_VIDEO"))
      .WithYesButton(Localized("OK"), nullptr)
      .Show();
  StartRoutine(AnswerNo(onRewardCompleted));
}

/// Once the player has read the box.
Routine AdsManager::AnswerNo(Callback<bool> asker) {
  // A controller that disappears also ends the wait, so the asker isn't left without an answer.
  co_await Until([] { return !NotificationController::instance || !NotificationController::instance->IsShowing(); });
  asker(false);
}

// The callback stays stored afterwards, because the close event still calls it with false.
void AdsManager::CompleteAdRewarded(std::optional<AdMediation::Info> ad, const std::string& location) {
  onRewardCompleted(true);
  cache = std::move(ad);
  Track("videoads_finish", location, cache ? cache->network : "");
}

void AdsManager::RewardedVideoAdSkipped() { onRewardCompleted(false); }

// Runs for a video that closes, whether it paid or not. The next one is requested first, then the
// interstitial delay starts from this moment.
void AdsManager::RewardedVideoAdClosedEvent() {
  adn->CacheAdRewardVideo();
  SetNextAdsTime(Since::RewardedVideo);
  RewardedVideoAdSkipped();
}
void AdsManager::RewardedVideoAdShowFailedEvent(const std::string&, const AdMediation::Info& ad) {
  Track("videoads_show_failed", loc, ad.network);
  ShowNotAvailable();
}
void AdsManager::RewardedVideoClickedEvent(const AdMediation::Info& ad) { Track("videoads_click", loc, ad.network); }

CoreAnalytic::Parameters AdsManager::BuildVideoAdsEventTrackingParam(const std::string&, const std::string& location) {
  bool isOnline = Device::GetReachability() != Device::Reachability::None;
  return {{"connection", isOnline ? "online" : "offline"}, {"location", location}};
}

void AdsManager::Track(const std::string& eventName, const std::string& location, const std::string& mediation) {
  CoreAnalytic::Parameters parameters = BuildVideoAdsEventTrackingParam(eventName, location);
  parameters["mediation"] = mediation;
  CoreAnalytic::SafeLogEvent(false, eventName, parameters);
}

// ---- between screens

void AdsManager::CheckAndShowInterstitialAds(Callback<> onClose, const std::string& location) {
  loc = location;
  // Reads the turn and gives it back in one step. When ads are due each time, the first call shows
  // one and sets false; the second reads false, restores true and calls onClose; the third shows
  // again.
  bool isTurn = std::exchange(rounds->isShowAdsThisRound, true);
  const GlobalData* settings = CoreData::Exists() ? &CoreData::Instance()->globalData : nullptr;
  // Without saved data there is nothing to say that the player has turned ads off, so an ad counts
  // as wanted.
  bool isWanted = !settings || (!settings->noAds && !settings->isDebug);
  if (!isTurn || !isWanted || Time::Game() <= nextAdsTime) return onClose();
  ShowInterstitialAds(std::move(onClose));
  rounds->isShowAdsThisRound = false;
}

void AdsManager::ShowInterstitialAds(Callback<> onClose) {
  if (!adn || !adn->IsInterstitialAdsAvailable()) {
    // The game goes on first; the load started afterwards serves a later call.
    onClose();
    if (adn) StartRoutine(IELoadAdData(0, false));
    return;
  }
  onInterstitialAdsClose = std::move(onClose);
  try {
    adn->ShowInterstitialAds();
  } catch (const std::exception&) {
    // The member is emptied before the callback runs, so the callback can ask for another ad
    // without having its new request wiped out.
    std::exchange(onInterstitialAdsClose, nullptr)();
  }
}

void AdsManager::InterstitialAdClosedEvent() {
  SetNextAdsTime(Since::Interstitial);
  StartRoutine(IELoadAdData(0, false));
  std::exchange(onInterstitialAdsClose, nullptr)();
}

// Leaves nextAdsTime alone, unlike a close, because no ad was seen.
void AdsManager::InterstitialAdShowFailedEvent() {
  StartRoutine(IELoadAdData(0, false));
  std::exchange(onInterstitialAdsClose, nullptr)();
}

void AdsManager::ShowBanner() { Log("Not show  banner now!"); }

}  // namespace Varnholt
