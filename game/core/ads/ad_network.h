#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(BANNER_STATUS, LOADING, LOADED, SHOWED, HIDE, FAILED)

/// Where ads come from. This one has none, and says that all are ready.
class AdNetwork : public Component {
public:
  BANNER_STATUS bannerStatus = BANNER_STATUS::LOADING;

  virtual void Init() {}
  virtual bool IsAdRewardVideoAvailable() { return true; }
  virtual void CacheAdRewardVideo() {}
  virtual void ShowAdRewardVideo(const std::string& placement) { (void)placement; }
  virtual bool IsInterstitialAdsAvailable() { return true; }
  virtual void CacheInterstitialAds() {}
  virtual void ShowInterstitialAds() {}
  virtual void LoadBanner() {}
  virtual void ShowBanner() {}
  virtual void HideBanner() {}
  virtual void AppPause(bool pauseStatus) { (void)pauseStatus; }

private:
  FIELDS(AdNetwork)
};

}  // namespace Varnholt
