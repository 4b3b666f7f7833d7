/// What the shop sells, as the backend says it.
#pragma once
#include "engine/format/date_time.h"
#include "game/data/game_resource.h"

namespace Varnholt {

ENUM(PackPriceType, Currency, Iap, Ads)
ENUM(ShopPackRefreshPeriod, None, Never, Daily)
ENUM(ShopGroupRefreshPeriod, None, Period)

struct ShopPackData : UpperCaseRecord {
  std::string name;
  int id = 0;
  std::string productId, description;
  PackPriceType priceType = PackPriceType::Currency;
  std::optional<GameResource> priceNormal, altPriceNormal;
  std::vector<GameResource> listReward;
  std::vector<GameResource> claimedReward;  // once gears and chests among them have become real ones
  std::string avatarUrl, backgroundUrl;
  int limit = 0;
  std::string tag;
  ShopPackRefreshPeriod refreshPeriod = ShopPackRefreshPeriod::None;
  int stack = 0, stackValue = 0;
  std::vector<int> periodDays;  // of the rotation, when it is offered
  std::string conditionTrigger;
  Map<std::string, std::string> conditionData;
  bool endsStarterOffer = false;  // where it is sold: the starter pack isn't offered any longer then
  FIELDS(ShopPackData, name, id, productId, description, priceType, priceNormal, altPriceNormal, listReward,
         claimedReward, avatarUrl, backgroundUrl, limit, tag, refreshPeriod, stack, stackValue, periodDays,
         conditionTrigger, conditionData, endsStarterOffer)
};

struct ShopPackGroup : UpperCaseRecord {
  std::string name;
  std::string groupKey;  // by which the screens find it
  std::vector<ShopPackData> packs;
  ShopGroupRefreshPeriod refresh = ShopGroupRefreshPeriod::None;
  std::optional<DateTime> periodStartDay;
  std::optional<TimeSpan> periodDuration;
  FIELDS(ShopPackGroup, name, groupKey, packs, refresh, periodStartDay, periodDuration)
};

struct GetShopDataResponse : UpperCaseRecord {
  std::vector<ShopPackData> listPackFullSize;
  std::vector<ShopPackGroup> listPackGridGroups;
  std::vector<ShopPackData> AllPacks() const;
  FIELDS(GetShopDataResponse, listPackFullSize, listPackGridGroups)
};

}  // namespace Varnholt
