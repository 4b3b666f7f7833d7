#pragma once
#include "engine/assets/asset.h"
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "game/core/singleton.h"
#include "game/data/profile/shop_records.h"

namespace Varnholt {

/// The sections of the shop.
class ShopData : public Asset {
public:
  std::vector<ShopPackData> listPackFullSize;
  std::vector<ShopPackData> listPackGridAds;  // paid by watching a video
  std::vector<ShopPackData> listPackGridBundle, listPackGridCharacterPack, listPackGridUnlockCharacterPack,
      listPackGridSupperPack, listGachaPack, listDailySpecialPack, listChapterPack;
  DateTime nextRefreshDailySpecialTime;
  std::string groupNameAds, groupNameBundle, groupNameCharacterPack, groupNameSupperPack, groupNameDailySpecialPack;
  FIELDS(ShopData, listPackFullSize, listPackGridAds, listPackGridBundle, listPackGridCharacterPack,
         listPackGridUnlockCharacterPack, listPackGridSupperPack, listGachaPack, listDailySpecialPack, listChapterPack,
         nextRefreshDailySpecialTime, groupNameAds, groupNameBundle, groupNameCharacterPack, groupNameSupperPack,
         groupNameDailySpecialPack)

  std::vector<const ShopPackData*> AllPacks() const;
  const ShopPackData* GetDataPack(const std::string& id) const;
};

/// What the shop sells today, and how a purchase goes, wherever it begins. Packs go by their product id.
class ShopDataManager : public Singleton<ShopDataManager> {
public:
  Ref<ShopData> shopData;
  std::string currentEventPack;

  /// Puts its packs into the sections. What it doesn't mention stays on sale.
  void LoadData(GetShopDataResponse catalogue);
  const GetShopDataResponse& Packs() const { return _packs; }
  /// The daily specials of now.
  void HandleShopRefreshDaily();

  /// None when the shop has no such pack. Good until the catalogue changes: keep a copy over a wait.
  const ShopPackData* GetPackData(const std::string& packID) const;
  bool IsCurrentEventPackActivated() const;
  std::vector<std::string> GetPurchasedPackProductIds() const;
  bool IsPurchased(const std::string& productId) const;
  /// As the app store writes it; empty for a product that it doesn't know.
  static std::string PriceText(const std::string& productId);
  /// Of a daily special, in this turn.
  int GetSpecialPackPurchaseCount(const std::string& productId) const;

  /// One purchase at a time: from here to `OnBuyFinish` fingers are kept away from the home screen. Asks for limit and
  /// price, rolls what is in the pack, and takes the price. Then `buySuccess` gets the pack with its `claimedReward`,
  /// and has to call `GrantPack` at once; the pack goes to the player all the same when whoever sold it is gone. On any
  /// no, `buyFailed` runs, with the screen free again; a lack of network has been told then.
  void BuyPack(const ShopPackData& packData, Callback<const ShopPackData&> buySuccess, Callback<> buyFailed);
  bool IsBuying() const { return isBuying; }
  /// The goods and all that is remembered of the purchase, in one save. `packName` is for the reports.
  void GrantPack(const ShopPackData& dataPack, const std::string& packName);
  /// Shows what was bought, lets its currencies fly from `from`, a pixel, to their counters, and frees the screen.
  /// `onShown` runs when the player has closed the list, before anything flies.
  void ShowBoughtPack(const ShopPackData& dataPack, Vec3 from, Callback<> onShown, Callback<> onFinish);
  /// Gives the screen back; more often does no harm.
  void OnBuyFinish();

  void OnWake() override;

private:
  void LoadFreeResources();

  GetShopDataResponse _packs;
  bool isBuying = false;
  FIELDS(ShopDataManager, shopData, currentEventPack)
};

}  // namespace Varnholt
