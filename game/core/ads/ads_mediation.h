/*
 * Puts the ad service behind the AdNetwork interface, so that AdsManager can use it without
 * knowing it. The overrides carry requests out, and the private handlers bring the service's
 * events back. Init links the two and has to come first.
 */
#pragma once
#include "engine/services/marketing.h"
#include "game/core/ads/ad_network.h"
#include "game/core/ads/mediation_remote_data.h"

namespace Varnholt {

/// Ads of many networks, and word to whom they concern: the manager, attribution and analytics.
class AdsMediation : public AdNetwork {
public:
  // Not among the FIELDS: AdsManager hands it over just before Init.
  Ref<MediationRemoteData> remoteData;

  /// Only once.
  void Init() override;
  bool IsAdRewardVideoAvailable() override;
  void CacheAdRewardVideo() override;
  void ShowAdRewardVideo(const std::string& placement) override;
  bool IsInterstitialAdsAvailable() override;
  void CacheInterstitialAds() override;
  void ShowInterstitialAds() override;
  void LoadBanner() override;
  void ShowBanner() override;
  void HideBanner() override;

private:
  using Info = AdMediation::Info;
  void Listen();
  void OnLoaded(const Info& ad);
  void OnLoadFailed(const std::string& unit, const std::string& error);
  void OnHidden(const Info& ad);
  void OnDisplayed(const Info& ad);
  void OnRewarded(const Info& ad);
  void OnDisplayFailed(const Info& ad, const std::string& error);
  void OnClicked(const Info& ad);
  void OnRevenuePaid(const Info& ad);

  // Set at the end of Init, and makes later calls return at once.
  bool listenerAttached = false;
  // Empty until Init copies them from remoteData.
  std::string bannerId, interId, rewardId;
  FIELDS(AdsMediation)
};

}  // namespace Varnholt
