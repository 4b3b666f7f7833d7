#pragma once
#include "engine/assets/asset.h"
#include "game/core/singleton.h"
#include "game/data/shop_records.h"

namespace Varnholt {

/// The sections of the shop.
class ShopData : public Asset {
public:
  std::vector<ShopPackData> listPackGridAds;  // paid by watching a video
  FIELDS(ShopData, listPackGridAds)
};

/// What the shop sells today.
class ShopDataManager : public Singleton<ShopDataManager> {
public:
  Ref<ShopData> shopData;

private:
  FIELDS(ShopDataManager, shopData)
};

}  // namespace Varnholt
