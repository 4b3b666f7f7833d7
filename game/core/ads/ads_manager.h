#pragma once
#include "engine/events/callback.h"
#include "engine/services/marketing.h"
#include "game/core/analytics/core_analytic.h"

#include <any>

namespace Varnholt {

class AdNetwork;
class MediationRemoteData;

/// What a video pays for.
ENUM(VideoReward, None, ShopPack, X2Rewards, Rematch, RerollSkill, Revive, RerollLuckyWheel)

/// When ads may show between screens; all but the last in seconds.
struct AdsRemoteData {
  int delayBeforeFirstFS = 30;  // after the very first start of the game
  int delayBetweenFS = 30;      // after every other start, and after each of them
  int delayBetweenRVAndFS = 15;
  int waitMaxTime = 10;
  int delayToShowFS = 1, maxGamesBetweenFS = 3;
  bool enable_TutorialAd = true, waitMaxAllowUnlock = true;
  static void Mark(FieldMarks& marks) { marks.UpperCaseNames(); }
  FIELDS(AdsRemoteData, delayBeforeFirstFS, delayBetweenFS, delayBetweenRVAndFS, waitMaxTime, delayToShowFS,
         maxGamesBetweenFS, enable_TutorialAd, waitMaxAllowUnlock)
};

/// Videos that players watch for a reward, and ads between screens, which keep a distance from each other.
class AdsManager : public Singleton<AdsManager> {
public:
  Ref<AdNetwork> adn;
  Ref<MediationRemoteData> remoteData;
  bool isLoadingInterstitialAds = false;
  std::string loc = "end_ranking";  // where the current ad was asked for

  void OnWake() override;
  void OnPause(bool paused) override;

  /// A video watched to its end answers true, and then false as it closes: act on true only. One that can't be
  /// had or shown answers false.
  void ShowRewardAds(VideoReward type, Callback<bool> onCompleted, const std::string& placement, std::any reward = {},
                     bool retry = false);
  /// The first of these answers.
  Task<bool> WatchRewardAds(VideoReward type, std::string placement);
  /// `onClose` is called at once when it is no time for an ad.
  void CheckAndShowInterstitialAds(Callback<> onClose, const std::string& location);
  // The game shows no banners.
  void ShowBanner();
  void HideBanner() {}
  bool IsBannerAvailable() const { return false; }

  // Told by the network.
  void CompleteAdRewarded(std::optional<AdMediation::Info> ad, const std::string& location);
  void RewardedVideoAdClosedEvent();
  void RewardedVideoAdShowFailedEvent(const std::string& error, const AdMediation::Info& ad);
  void RewardedVideoClickedEvent(const AdMediation::Info& ad);
  void InterstitialAdClosedEvent();
  void InterstitialAdShowFailedEvent();

  static CoreAnalytic::Parameters BuildVideoAdsEventTrackingParam(const std::string& eventName,
                                                                  const std::string& location);

private:
  enum class Since { FirstStart, Interstitial, RewardedVideo };

  Routine WaitForCloud();
  void Init();
  Routine SetTimerAtStart();
  Routine IELoadAdData(float delay, bool isFirstLoad);
  void SetNextAdsTime(Since since);
  void ShowInterstitialAds(Callback<> onClose);
  void RewardedVideoAdSkipped();
  void ShowNotAvailable();
  Routine AnswerNo(Callback<bool> asker);
  void Track(const std::string& eventName, const std::string& location, const std::string& mediation);

  AdsRemoteData adsData;
  VideoReward rewardType = VideoReward::None;
  std::any rewardItem;
  Callback<bool> onRewardCompleted;
  Callback<> onInterstitialAdsClose;
  std::optional<AdMediation::Info> cache;  // of the last video that paid
  bool isInitialized = false;
  double nextAdsTime = 0;  // in game time
  FIELDS(AdsManager, adn, remoteData, adsData)
};

}  // namespace Varnholt
