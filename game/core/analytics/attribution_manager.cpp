/*
 * Links the game to the attribution and push services. Attribution starts with the component,
 * while push messages wait for a separate call to OnCloudServicesReady. Ad events and revenue
 * arrive from AdsMediation through the instance.
 */
#include "game/core/analytics/attribution_manager.h"

#include "engine/base/log.h"
#include "engine/files/device.h"
#include "game/core/analytics/mapping_user_id_tracking.h"

namespace Varnholt {

void AttributionManager::OnWake() {
  FastSingleton::OnWake();
  node->KeepAcrossScenes();
}

std::string AttributionManager::StoreId() const {
#ifdef __APPLE__
  // Apple builds take the id from the component's settings, others from the device.
  return iosAppId;
#else
  return Device::AppId();
#endif
}

void AttributionManager::OnStart() {
  Attribution& service = Attribution::Get();
  service.isDebug = isDebug;
  // Added before the service starts, so that an early answer is heard.
  service.sourceHeard.Add(this, &AttributionManager::OnSourceHeard);
  service.Initialize(attributionKey, StoreId());
  service.Start();
}

void AttributionManager::OnSourceHeard(const std::string& source) {
  if (isDebug) Log("attribution: " + source);
}

void AttributionManager::OnCloudServicesReady() {
  // Listening comes before registering, or a token delivered at once would be missed.
  PushMessages::Get().tokenReceived.Add(this, &AttributionManager::OnTokenReceived);
  PushMessages::Get().Register();
  if (MappingUserIdTracking::instance) MappingUserIdTracking::instance->StartTracking();
}

void AttributionManager::OnAdImpressionSuccess(const AdMediation::Info& ad) {
  Attribution::Values extra{{"ad_unit", ad.unit}, {"ad_type", ad.format}};
  // The key is left out when the ad names no placement.
  if (!ad.placement.empty()) extra["placement"] = ad.placement;
  Attribution::Get().SendAdRevenue({ad.networkPlacement, AdMediation::shortName, "USD", ad.revenue}, std::move(extra));
}

}  // namespace Varnholt
