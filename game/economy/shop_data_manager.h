#pragma once
#include "engine/assets/asset.h"
#include "game/core/singleton.h"
#include "game/data/profile/shop_records.h"

namespace Varnholt {

/// The sections of the shop.
class ShopData : public Asset {
public:
  std::vector<ShopPackData> listPackFullSize;
  std::vector<ShopPackData> listPackGridAds;  // paid by watching a video
  std::vector<ShopPackData> listPackGridBundle, listPackGridCharacterPack, listPackGridUnlockCharacterPack,
      listPackGridSupperPack, listGachaPack, listChapterPack;
  std::string groupNameAds, groupNameBundle, groupNameCharacterPack, groupNameSupperPack;
  FIELDS(ShopData, listPackFullSize, listPackGridAds, listPackGridBundle, listPackGridCharacterPack,
         listPackGridUnlockCharacterPack, listPackGridSupperPack, listGachaPack, listChapterPack, groupNameAds,
         groupNameBundle, groupNameCharacterPack, groupNameSupperPack)
};

/// What the shop sells today.
class ShopDataManager : public Singleton<ShopDataManager> {
public:
  Ref<ShopData> shopData;
  std::string currentEventPack;

  /// Puts its packs into the sections. What it doesn't mention stays on sale.
  void LoadData(GetShopDataResponse catalogue);
  const GetShopDataResponse& Packs() const { return _packs; }

  void OnWake() override;

private:
  void LoadFreeResources();

  GetShopDataResponse _packs;
  FIELDS(ShopDataManager, shopData)
};

}  // namespace Varnholt
