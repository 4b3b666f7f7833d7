/// What a video for a reward needs.
#pragma once
#include "game/core/ads/ads_manager.h"
#include "game/core/ads/ads_mediation.h"
#include "game/core/analytics/attribution_manager.h"
#include "game/startup/cloud_manager.h"

namespace Varnholt {

/// One is ready after 3 seconds.
inline void AddVideos(Node& managers) {
  managers.Add<CloudManager>()->InitCloud();
  managers.Add<CoreAnalytic>();
  managers.Add<AttributionManager>();
  auto* ads = managers.Add<AdsManager>();
  ads->adn = managers.Add<AdsMediation>();
  ads->remoteData = NewAsset<MediationRemoteData>();
  ads->remoteData->reward = "reward";
}

}  // namespace Varnholt
