#pragma once
#include "engine/assets/asset.h"
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "engine/services/payment.h"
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
  std::vector<ShopPackData> listBattlePassPack;  // sold on the screen of the battle pass
  DateTime nextRefreshDailySpecialTime;          // on the player's watch
  std::string groupNameAds, groupNameBundle, groupNameCharacterPack, groupNameSupperPack, groupNameDailySpecialPack;
  FIELDS(ShopData, listPackFullSize, listPackGridAds, listPackGridBundle, listPackGridCharacterPack,
         listPackGridUnlockCharacterPack, listPackGridSupperPack, listGachaPack, listDailySpecialPack, listChapterPack,
         listBattlePassPack, nextRefreshDailySpecialTime, groupNameAds, groupNameBundle, groupNameCharacterPack,
         groupNameSupperPack, groupNameDailySpecialPack)

  std::vector<const ShopPackData*> AllPacks() const;
  const ShopPackData* GetDataPack(const std::string& id) const;
};

/// What the shop sells today, and how a purchase goes, wherever it begins. Packs go by their product id.
class ShopDataManager : public Singleton<ShopDataManager> {
public:
  static constexpr const char *starterPack = "qv.varnholt.starterpack", *oneTimeOffer = "qv.varnholt.onetimeoffer",
                              *premiumPass = "qv.varnholt.premiumpass", *allPassLevels = "qv.varnholt.passlevels";

  Ref<ShopData> shopData;
  std::string currentEventPack;
  int testK = 0;  // for developers: how many turns the daily specials are ahead

  /// Puts its packs into the sections. What it doesn't mention stays on sale. They are written for the first chapter,
  /// and grow each time when the player comes home from a new one.
  void LoadData(GetShopDataResponse catalogue);
  const GetShopDataResponse& Packs() const { return _packs; }
  /// The daily specials of now.
  void HandleShopRefreshDaily();

  /// None when the shop has no such pack. Good until the catalogue changes: keep a copy over a wait.
  const ShopPackData* GetPackData(const std::string& packID) const;
  bool IsCurrentEventPackActivated() const;
  std::vector<std::string> GetPurchasedPackProductIds() const;
  /// Also while its payment or its goods are still on their way.
  bool IsPurchased(const std::string& productId) const;
  /// As the app store writes it; empty for a product that it doesn't know.
  static std::string PriceText(const std::string& productId);
  /// Of a daily special, in this turn.
  int GetSpecialPackPurchaseCount(const std::string& productId) const;
  /// No more of it in this turn, today, this season, or ever.
  bool IsSoldOut(const ShopPackData& pack) const;

  /// One purchase at a time: from here to `OnBuyFinish` fingers are kept away from the home screen. Asks for limit and
  /// price, rolls what is in the pack, and takes the price. Then `buySuccess` gets the pack with its `claimedReward`,
  /// perhaps inside this call, and has to call `GrantPack` at once; the pack goes to the player all the same when
  /// whoever sold it is gone. On any no, `buyFailed` runs, with the screen free again; too few gems, or a lack of
  /// network, have been told then.
  void BuyPack(const ShopPackData& packData, Callback<const ShopPackData&> buySuccess, Callback<> buyFailed);
  /// Also while something that was paid is about to be handed over.
  bool IsBuying() const;
  /// The last purchase came as far as its payment. If it failed all the same, the player didn't pay.
  bool HasAskedToPay() const { return hasAskedToPay; }
  /// The goods and all that is remembered of the purchase, in one save. `packName` is for the reports.
  void GrantPack(const ShopPackData& dataPack, const std::string& packName);
  /// From now on nobody offers the starter pack. For whoever has just called `GrantPack`.
  static void EndStarterOffer();
  /// Shows what was bought, lets its currencies fly from `from`, a pixel, to their counters, and frees the screen.
  /// `onShown` runs when the player has closed the list, before anything flies.
  void ShowBoughtPack(const ShopPackData& dataPack, Vec3 from, Callback<> onShown, Callback<> onFinish);
  /// Gives the screen back; more often does no harm.
  void OnBuyFinish();

  /// All that this device has of the player is about to go. What the backend lacks of paid goods is delivered again.
  void OnUserForgotten();

  void OnWake() override;
  void OnStart() override;

private:
  void Stock();
  void LoadFreeResources();
  void IncreaseDailySpecialPackPurchaseCount(const ShopPackData& pack);

  /// With real money, by whoever plays now.
  static bool IsOrdered(const std::string& productId);

  std::string NameOfSpecial(const std::string& productId, int count) const;
  std::string NameOfSale(const ShopPackData& pack) const;

  // The road of a purchase; see shop_data_manager_buying.cpp.
  Task<> Buy(ShopPackData pack, Callback<const ShopPackData&> buySuccess, Callback<> buyFailed);
  bool HasPrice(const ShopPackData& pack);
  Task<bool> Pay(const ShopPackData& pack);
  Task<bool> PayWithMoney(const ShopPackData& pack);
  void BuySuccess(const ShopPackData& packData, const Callback<const ShopPackData&>& success);
  void BuyFailed(const Callback<>& action);
  void OnPurchaseSuccess(const ShopPackData& dataPack);
  void OnBuySuccess(const std::vector<GameResource>& rewards, Vec3 pos);
  static bool IsDue(const Payment::Order& order);
  Routine LookAfterOrders();
  void DeliverOrder(const Payment::Order& order);
  void FinishOrder(const Payment::Order& order);
  bool IsFreeToDeliver() const;

  GetShopDataResponse written, _packs;
  bool isBuying = false, isPaying = false, hasAskedToPay = false;
  bool isSold = false;  // paid, and nobody has granted it so far
  int purchasesFinished = 0;
  std::string gain;       // what is being bought: `GainFor`
  std::string paidOrder;  // of real money, until its goods are granted
  std::string dayOfTap;   // a gift that is watched over midnight leaves that of the next day
  Callback<> whenFinished;
  FIELDS(ShopDataManager, shopData, currentEventPack)
};

}  // namespace Varnholt
