#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class CampaignData;
class CardDB;
class DefenderData;

/// Hands out the player's data services and the shared configuration assets.
class ServiceContainer : public FastSingleton<ServiceContainer> {
public:
  Ref<CampaignData> campaignData;
  Ref<CardDB> cardDb;
  Ref<DefenderData> defenderData;

private:
  FIELDS(ServiceContainer, campaignData, cardDb, defenderData)
};

}  // namespace Varnholt
