#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class CampaignData;

/// Hands out the player's data services and the shared configuration assets.
class ServiceContainer : public FastSingleton<ServiceContainer> {
public:
  Ref<CampaignData> campaignData;

private:
  FIELDS(ServiceContainer, campaignData)
};

}  // namespace Varnholt
