/*
 * Connects the ad service to AdsManager. Requests go out under the unit names that Init copies
 * from remoteData, and the service's events come back through the listeners added there. Handlers
 * compare the unit of an event with those names to tell an interstitial from a rewarded video,
 * then pass it to the manager through Tell. Attribution hears of requests and displays along the
 * way, and analytics of the revenue. Init must therefore run before any other call.
 */
#include "game/core/ads/ads_mediation.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/analytics/attribution_manager.h"
#include "game/core/analytics/core_analytic.h"

namespace Varnholt {

static AdMediation& Service() { return AdMediation::Get(); }
using AdFormat = AdMediation::Format;

// Takes the event as a pointer to a member function, so that the check for a present manager
// stands in one place.
static void Attribute(void (AttributionManager::*what)()) {
  if (AttributionManager::instance) (AttributionManager::instance.Get()->*what)();
}

// remoteData must be set by now, as AdsManager::Init does. The order matters: listeners and key
// are in place before Initialize, so an event raised during it isn't missed. listenerAttached
// makes a second call return early; otherwise each handler would be added twice and each ad
// answered twice.
void AdsMediation::Init() {
  if (listenerAttached) return;
  bannerId = remoteData->banner, interId = remoteData->inter, rewardId = remoteData->reward;
  Service().SetDataProcessing({});
  Service().initialized.Add(this, [] { Log("Initialization done, adding ad events!"); });
  Listen();
  Service().isVerbose = true;
  Service().SetKey(remoteData->sdkKey);
  Service().Initialize();
  listenerAttached = true;
}

/// From the start: without a connection the service never says that it is ready, yet it has ads once there is one.
void AdsMediation::Listen() {
  Service().loaded.Add(this, &AdsMediation::OnLoaded);
  Service().loadFailed.Add(this, &AdsMediation::OnLoadFailed);
  Service().hidden.Add(this, &AdsMediation::OnHidden);
  Service().displayed.Add(this, &AdsMediation::OnDisplayed);
  Service().rewarded.Add(this, &AdsMediation::OnRewarded);
  Service().displayFailed.Add(this, &AdsMediation::OnDisplayFailed);
  Service().clicked.Add(this, &AdsMediation::OnClicked);
  Service().revenuePaid.Add(this, &AdsMediation::OnRevenuePaid);
}

// ---- rewarded videos

bool AdsMediation::IsAdRewardVideoAvailable() {
  Log("Checking reward ad: " + rewardId);
  bool isReady = Service().IsReady(rewardId);
  Log(Format("Reward ad {0} is: {1}", {rewardId, isReady}));
  return isReady;
}
void AdsMediation::CacheAdRewardVideo() {
  Service().Load(AdFormat::Rewarded, rewardId);
  Attribute(&AttributionManager::OnAdRewardLoaded);
}
// Attribution is told only after Show returns. If Show throws, nothing is reported and the
// exception reaches AdsManager, which treats the video as not available.
void AdsMediation::ShowAdRewardVideo(const std::string& placement) {
  Service().Show(AdFormat::Rewarded, rewardId, placement);
  Attribute(&AttributionManager::OnAdRewardShow);
}

// ---- interstitials

bool AdsMediation::IsInterstitialAdsAvailable() {
  Log("Checking inter ad: " + interId);
  return Service().IsReady(interId);
}
void AdsMediation::CacheInterstitialAds() {
  Service().Load(AdFormat::Interstitial, interId);
  Attribute(&AttributionManager::OnAdInterLoaded);
}
// As with videos, an exception passes to AdsManager, which then calls the waiting onClose itself.
void AdsMediation::ShowInterstitialAds() {
  Service().Show(AdFormat::Interstitial, interId);
  Attribute(&AttributionManager::OnAdInterShow);
}

// ---- banners

void AdsMediation::LoadBanner() {
  Log("Loading banner ad: " + bannerId);
  Service().Load(AdFormat::Banner, bannerId);
  Service().SetBannerShown(bannerId, false);
}
void AdsMediation::ShowBanner() {
  Service().SetBannerShown(bannerId, true);
  bannerStatus = BANNER_STATUS::SHOWED;
}
void AdsMediation::HideBanner() {
  Service().SetBannerShown(bannerId, false);
  bannerStatus = BANNER_STATUS::HIDE;
}

// ---- what the service tells

/// The manager may be gone while an ad still shows.
static void Tell(auto&& what) {
  if (AdsManager::Exists()) what(*AdsManager::Instance());
}

// Clearing the flag lets IELoadAdData ask again once this interstitial is used up.
void AdsMediation::OnLoaded(const Info& ad) {
  if (ad.unit == interId) Tell([](AdsManager& manager) { manager.isLoadingInterstitialAds = false; });
  if (ad.unit == rewardId) Log("Loaded reward ads with ID: " + ad.unit);
}
// A failure clears the flag too; if it stayed set, IELoadAdData would take the request for still
// running and never send another. Nothing is retried here: the next load comes from the manager.
void AdsMediation::OnLoadFailed(const std::string& unit, const std::string& error) {
  if (unit == interId) Tell([](AdsManager& manager) { manager.isLoadingInterstitialAds = false; });
  if (unit == rewardId) Log("Reward ads failed to load, ID: " + unit + "\n" + error);
}
// Whatever isn't the interstitial unit counts as the rewarded video, here and in OnHidden. A
// further kind of full screen ad would need its own case in both.
void AdsMediation::OnDisplayed(const Info& ad) {
  Log("Received segment: " + ad.unit);
  Attribute(ad.unit == interId ? &AttributionManager::OnAdInterDisplayed : &AttributionManager::OnAdRewardDisplayed);
}
void AdsMediation::OnHidden(const Info& ad) {
  Tell([&](AdsManager& manager) {
    ad.unit == interId ? manager.InterstitialAdClosedEvent() : manager.RewardedVideoAdClosedEvent();
  });
}
// Pays under the manager's loc, the place stored with the latest request. The answer true is given
// here, and OnHidden brings the false that follows.
void AdsMediation::OnRewarded(const Info& ad) {
  Tell([&](AdsManager& manager) { manager.CompleteAdRewarded(ad, manager.loc); });
}
// Either kind needs word of the failure, since the manager still holds the callback of whoever
// waits. Other units are ignored.
void AdsMediation::OnDisplayFailed(const Info& ad, const std::string& error) {
  if (ad.unit == rewardId) Tell([&](AdsManager& manager) { manager.RewardedVideoAdShowFailedEvent(error, ad); });
  if (ad.unit == interId) Tell([](AdsManager& manager) { manager.InterstitialAdShowFailedEvent(); });
}
void AdsMediation::OnClicked(const Info& ad) {
  if (ad.unit == rewardId) Tell([&](AdsManager& manager) { manager.RewardedVideoClickedEvent(ad); });
}

// Reports the earnings of rewarded videos alone, first to analytics and then to attribution, with
// the service's revenue passed on unchanged as US dollars. The location is empty if the manager is
// gone. An exception is reported and logged here instead of passing back into the service that
// raised the event.
void AdsMediation::OnRevenuePaid(const Info& ad) {
  if (ad.unit != rewardId) return;
  try {
    Log("Impression Ready, value:  " + ToText(ad.revenue));
    CoreAnalytic::SafeLogEvent(false, "ad_impression",
                               {{"currency", "USD"},
                                {"value", ad.revenue},
                                {"location", AdsManager::Exists() ? AdsManager::Instance()->loc : ""},
                                {"ad_format", ad.format},
                                {"ad_unit_name", ad.unit},
                                {"ad_source", ad.network},
                                {"ad_source_id", ad.network},
                                {"ad_platform", AdMediation::shortName}});
    if (AttributionManager::instance) AttributionManager::instance->OnAdImpressionSuccess(ad);
  } catch (const std::exception& error) {
    CoreAnalytic::SafeLogEvent(false, "ad_impression_exception", {{"message", error.what()}});
    LogError(std::string("Impression Ready exception, message:  ") + error.what());
  }
}

}  // namespace Varnholt
