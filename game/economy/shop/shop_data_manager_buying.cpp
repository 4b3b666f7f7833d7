/// The one road of every purchase: limit, price, roll, payment, and in one stretch the goods with all that is
/// remembered of them. What was paid with real money and never reached the player is delivered later.
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/device.h"
#include "engine/graphics/window.h"
#include "engine/scenes/scenes.h"
#include "engine/services/payment.h"
#include "engine/ui/hits.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/texts/string_format.h"
#include "game/core/time/player_day.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/kept_rolls.h"
#include "game/economy/reward_manager.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/ui_shop_manager.h"
#include "game/home/home_ui.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/progression/battle_pass/battle_pass_manager.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

namespace {

constexpr float secondsBetweenLooks = 1;  // at open orders
constexpr size_t mostRemembered = 50;     // delivered orders of one device

void BlockInput(bool isBlocked) {
  TutorialCanvas::SetRayCastBlock(isBlocked);
  // The home screen may be gone by the time a purchase ends.
  if (HomeUI::Exists()) HomeUI::Instance()->SetStatsBlock(isBlocked);
}

void Tell(const char* text) {
  if (!NotificationController::instance) return;
  NotificationController::instance->Initialize()
      .SetInformationTitle()
      .SetText(Localized(text))
      .WithYesButton(Localized("OK"), nullptr)
      .Show();
}

std::string Today() {
  return StringFormat::DateTimeToString(PlayerDay::Date(), StringFormat::DateTimeFormat::OnlyDate);
}
// Goes by the pack's name. GrantPack writes the day of the tap under it, and IsSoldOut compares
// that with today.
std::string ClaimKey(const ShopPackData& pack) { return pack.name + "_Purchased"; }

// ---- what is in the pack

/// Its goods left with an order, and the game died before it could forget the roll.
void DropWhatHasLeft(const std::string& product) {
  const std::vector<GameResource> rolled = KeptRolls::Find(product);
  // An order carries the whole pack as JSON, so the rolled list is searched for as text inside it.
  // This needs ToJson to write the list the same way alone and within a pack.
  const bool hasLeft = !rolled.empty() && std::ranges::any_of(Payment::Get().OpenOrders(), [&](const auto& order) {
    return order.product == product && order.goods.find(ToJson(rolled)) != std::string::npos;
  });
  if (hasLeft) KeptRolls::Drop(product, rolled);
}

/// Whoever doesn't pay finds the same the next time.
Task<bool> RollPack(ShopPackData& pack, std::string gain) {
  // Has to come before the roll, or a second purchase would find the goods that the first one has
  // already carried off.
  DropWhatHasLeft(pack.productId);
  const auto rewards = co_await KeptRolls::Roll(pack.productId, pack.listReward, gain);
  if (!rewards) co_return false;
  // Kept before the payment, which may still be refused.
  KeptRolls::Keep(pack.productId, pack.listReward, *rewards);
  pack.claimedReward = *rewards;
  co_return true;
}

// ---- orders that were delivered

bool IsOfBattlePass(const std::string& product) {
  return product == ShopDataManager::premiumPass || product == ShopDataManager::allPassLevels;
}

/// Each device has a store of its own, and writes only what came from there.
std::string DeliveredKey() { return "delivered_orders_" + Device::Id().substr(0, 8); }
std::vector<std::string> DeliveredOrders() try {
  return FromJson<std::vector<std::string>>(QovApp::Instance().GetString(DeliveredKey(), "[]"));
} catch (const DataError&) {
  return {};
}

/// A season takes one of a kind. Of what two phones have delivered, that stays which the backend heard of first; the
/// other order waits on.
void RememberDelivery(const std::string& product, const std::string& order) {
  if (IsOfBattlePass(product)) {
    const int season = BattlePassManager::instance->GetSeasonId();
    // One entry for each product and season, so a second delivery in the same season replaces the
    // first instead of adding to it.
    return QovApp::Instance().SetString(product + " " + std::to_string(season), order);
  }
  std::vector<std::string> orders = DeliveredOrders();
  orders.push_back(order);
  // The oldest goes first: the 51st order pushes out the first.
  if (orders.size() > mostRemembered) orders.erase(orders.begin());
  QovApp::Instance().SetString(DeliveredKey(), ToJson(orders));
}

bool IsDelivered(const Payment::Order& order) {
  // Compares the stored order and not the key, so one delivered in an earlier season is found too.
  auto isFor = [&](const auto& season) { return season.second == order.id; };
  return std::ranges::count(DeliveredOrders(), order.id) > 0 ||
         (IsOfBattlePass(order.product) && std::ranges::any_of(QovApp::Instance().profile->datas, isFor));
}

bool HasBackend(ProfileSyncTag part) {
  QovApp& app = QovApp::Instance();
  return !app.baselines[part].IsUnsent(*app.profile);
}

bool HasBattlePassAtBackend() {
  const QovApp& app = QovApp::Instance();
  // The battle pass isn't compared with a baseline: nothing may be uploading, and nothing of it
  // may wait to be sent.
  return app.UploadsUnderWay() == 0 && !app.SyncTags().Contains(ProfileSyncTag::BattlePass);
}

bool Knows(const VnUserProfile* profile, int hero) {
  return profile && std::ranges::count(profile->heroes, hero, &PlayerHeroViewModel::heroId) > 0;
}

/// The part of the profile where the player finds it. Shards lie in the wallet, but for those that became a new hero.
ProfileSyncTag PartOf(const GameResource& reward) {
  if (reward.itemCategory != ItemCategory::Currency) return ProfileSyncTag::Heroes;
  QovApp& app = QovApp::Instance();
  const int hero = FragmentIdGenerator::GetHeroId(reward.id);
  // If the profile has hero 7 and the last state of the baseline hasn't, shards of hero 7 count as
  // Heroes. If both have him, or neither, they count as Assets.
  const bool isNewHero = hero != 0 && Knows(app.profile.get(), hero) &&
                         !Knows(app.baselines[ProfileSyncTag::Heroes].lastState.get(), hero);
  return isNewHero ? ProfileSyncTag::Heroes : ProfileSyncTag::Assets;
}

/// None, and no longer open, when the store has kept nonsense.
std::optional<ShopPackData> GoodsOf(const Payment::Order& order) try {
  return FromJson<ShopPackData>(order.goods);
} catch (const DataError& error) {
  LogError("order " + order.id + ": " + error.what());
  Payment::Get().Finish(order.id);
  return {};
}

}  // namespace

void ShopDataManager::OnStart() {
  StartRoutine(LookAfterOrders());
  activeSceneChanged.Add(this, [this](const std::string& scene) {
    // While a payment is still open this changes nothing, and Buy goes on to its answer.
    if (isBuying) OnBuyFinish();  // what showed the goods has gone with its scene
    // Before the first catalogue there is nothing to grow, and stocking from an empty one would
    // clear the full-size packs.
    if (scene == SceneName::MainMenuScene && !written.AllPacks().empty()) Stock();
  });
}

// ---- up to the payment

static bool IsPassPackOnSale(const std::string& product) {
  const Ref<BattlePassManager>& pass = BattlePassManager::instance;
  // Whatever isn't the premium pass is taken for the levels, so callers check IsOfBattlePass
  // first.
  return pass && (product == ShopDataManager::premiumPass ? pass->IsPremiumOnSale() : pass->AreLevelsOnSale());
}

/// What is paid after the end of a season, or when nothing is left to unlock, is for the next one and waits for it.
static bool CanBeGranted(const std::string& product) { return !IsOfBattlePass(product) || IsPassPackOnSale(product); }

bool ShopDataManager::IsSoldOut(const ShopPackData& pack) const {
  // The order of the cases matters: a daily special is measured by its limit even when it is paid
  // with a video, and only other video packs go by the day.
  if (IsOfBattlePass(pack.productId)) return IsOrdered(pack.productId) || !IsPassPackOnSale(pack.productId);
  if (std::ranges::count(shopData->listDailySpecialPack, pack.productId, &ShopPackData::productId))
    return GetSpecialPackPurchaseCount(pack.productId) >= pack.limit;
  if (pack.priceType == PackPriceType::Ads) return QovApp::Instance().GetString(ClaimKey(pack)) == Today();
  // A pack that refreshes in some way isn't held back here, however often it was bought.
  return pack.refreshPeriod == ShopPackRefreshPeriod::Never && IsPurchased(pack.productId);
}

void ShopDataManager::BuyPack(const ShopPackData& packData, Callback<const ShopPackData&> buySuccess,
                              Callback<> buyFailed) {
  // A second purchase is turned down through its own callback, and the one under way keeps its
  // state and its block on input.
  if (isBuying) return buyFailed();
  // isPaying keeps OnBuyFinish from freeing the screen until Buy has its answer.
  isBuying = isPaying = true;
  hasAskedToPay = false;
  // Taken before the first wait, since a video may run past midnight.
  dayOfTap = Today();
  BlockInput(true);
  Buy(packData, std::move(buySuccess), std::move(buyFailed));
}

// The pack is a copy because the catalogue may be stocked again during the waits.
Task<> ShopDataManager::Buy(ShopPackData pack, Callback<const ShopPackData&> buySuccess, Callback<> buyFailed) {
  // Holding the old profile keeps its address in use, so the comparison after the waits can't
  // mistake a new profile for it.
  const std::shared_ptr<VnUserProfile> profile = QovApp::Instance().profile;
  bool isPaid = false;
  if (IsSoldOut(pack) && IsOrdered(pack.productId)) Tell("NOTIF_PURCHASE_LATER");
  gain = NameOfSale(pack);
  try {
    // Each no stops the chain, so the price is taken last, when limit, funds and contents are
    // settled. An exception leaves isPaid false and ends like a no.
    isPaid = !IsSoldOut(pack) && HasPrice(pack) && co_await RollPack(pack, gain) && co_await Pay(pack);
  } catch (...) {
    LogError("while " + pack.name + " was bought", std::current_exception());
  }
  // Must come before the callbacks, as OnBuyFinish returns at once while this is set.
  isPaying = false;
  // If the player has changed, nothing is granted to the new one.
  const bool isSamePlayer = QovApp::Instance().profile == profile;  // else the order stays open
  (isPaid && isSamePlayer) ? BuySuccess(pack, buySuccess) : BuyFailed(buyFailed);
}

/// Of what is on sale only so many times.
std::string ShopDataManager::NameOfSale(const ShopPackData& pack) const {
  // Daily specials and video packs get a name that belongs to this one sale, such as "shop",
  // product and day for a video. Others have an empty one.
  if (std::ranges::count(shopData->listDailySpecialPack, pack.productId, &ShopPackData::productId))
    return NameOfSpecial(pack.productId, GetSpecialPackPurchaseCount(pack.productId));
  return pack.priceType == PackPriceType::Ads ? "shop " + pack.productId + " " + dayOfTap : "";
}

/// Of the wallet; who pays otherwise is asked later.
bool ShopDataManager::HasPrice(const ShopPackData& pack) {
  if (pack.priceType != PackPriceType::Currency) return true;
  // Pay reads priceNormal without a check and relies on this line.
  if (!pack.priceNormal || pack.priceNormal->itemCategory != ItemCategory::Currency) return false;
  const GameResource& price = *pack.priceNormal;
  const bool isEnough = CurrencyManager::Instance()->HasEnoughCurrency(CurrencyType(price.id), price.amount);
  if (!isEnough && NotificationController::instance)
    NotificationController::instance->ShowPopupNotEnoughResources([] {
      if (UIShopManager::Exists()) UIShopManager::Instance()->ScrollToGemPacks();
    });
  return isEnough;
}

Task<bool> ShopDataManager::Pay(const ShopPackData& pack) {
  hasAskedToPay = true;
  if (pack.priceType == PackPriceType::Ads)
    co_return co_await AdsManager::Instance()->WatchRewardAds(VideoReward::ShopPack, pack.name);
  if (pack.priceType == PackPriceType::Iap) co_return co_await PayWithMoney(pack);
  // The price is taken under the name of the sale, and GrantPack uses the same name for the goods.
  const Qov::GainFor goods(gain);
  co_return CurrencyManager::Instance()->RemoveCurrency(CurrencyType(pack.priceNormal->id), pack.priceNormal->amount,
                                                        "Shop", "Shop_buy_Item");
}

Task<bool> ShopDataManager::PayWithMoney(const ShopPackData& pack) {
  LoadingFX::ToggleIfThere(true);
  // The store keeps the pack with its rolled rewards, so DeliverOrder can hand over exactly these
  // without the catalogue.
  Payment::Result result = co_await Payment::Get().Buy(pack.productId, QovApp::Instance().id, ToJson(pack));
  LoadingFX::ToggleIfThere(false);
  // The season may have ended while the player was paying. The order then stays open, and
  // LookAfterOrders delivers it once the pass is on sale again.
  if (result.answer == PaymentAnswer::Paid && !CanBeGranted(pack.productId)) result.answer = PaymentAnswer::Later;
  // Any order, even one that is paid later, has taken the roll with it; the next purchase has to
  // roll anew.
  if (!result.order.empty()) KeptRolls::Drop(pack.productId, pack.claimedReward);
  // Set only for what is granted now, after Paid may have become Later.
  if (result.answer == PaymentAnswer::Paid) paidOrder = result.order;
  if (result.answer == PaymentAnswer::NoConnection) ChestDataManager::ShowNetworkErrorMessage();
  if (result.answer == PaymentAnswer::Refused) Tell("NOTIF_PURCHASE_FAILED");
  if (result.answer == PaymentAnswer::Later) Tell("NOTIF_PURCHASE_LATER");
  co_return result.answer == PaymentAnswer::Paid;
}

// ---- and from there

void ShopDataManager::BuyFailed(const Callback<>& action) {
  // Left in place, it would mark the next pack that is granted as the delivery of this order.
  paidOrder.clear();
  gain.clear();
  // Before the callback, so that it finds the screen free and may start another purchase.
  OnBuyFinish();
  action();
}

void ShopDataManager::BuySuccess(const ShopPackData& packData, const Callback<const ShopPackData&>& success) {
  // GrantPack clears this flag. If it is still set after the callback, nobody has granted the
  // pack, and it is handed over below.
  isSold = true;
  try {
    success(packData);
  } catch (...) {
    LogError("while " + packData.name + " was handed over", std::current_exception());
    // The goods were granted but showing them broke off, so nothing else may be left to free the
    // screen.
    if (!isSold) OnBuyFinish();
  }
  if (isSold) OnPurchaseSuccess(packData);
}

void ShopDataManager::GrantPack(const ShopPackData& dataPack, const std::string& packName) {
  isSold = false;
  // Goods of order "A1" go under "order A1", others under the name of the sale, which is emptied
  // so that no later pack uses it again.
  const Qov::GainFor goods(paidOrder.empty() ? std::exchange(gain, "") : "order " + paidOrder);
  const std::vector<GameResource>& rewards = dataPack.claimedReward;
  Qov::ServerLogIngression::EnqueueLog(
      "Buy", "PurchaseShop", "Shop",
      {{"Packname", packName}, {"Reward", ToValue(TypeOf<std::vector<GameResource>>(), &rewards)}});
  ChestDataManager::Instance()->HandleRewards(rewards, "shop_iap", packName);

  QovApp& app = QovApp::Instance();
  std::vector<int>& purchased = app.profile->purchaseProfile.purchasedPackIds;
  if (!std::ranges::count(purchased, dataPack.id)) purchased.push_back(dataPack.id);
  if (dataPack.endsStarterOffer) EndStarterOffer();
  if (BattlePassManager::instance) BattlePassManager::instance->OnPackGranted(dataPack.productId);
  app.MarkProfileChange(ProfileSyncTag::Profile, true);
  if (std::ranges::count(shopData->listDailySpecialPack, dataPack.productId, &ShopPackData::productId))
    IncreaseDailySpecialPackPurchaseCount(dataPack);
  // With a tap on Monday and a video that ends on Tuesday, Monday is written, and Tuesday's gift
  // can still be had.
  if (dataPack.priceType == PackPriceType::Ads) app.SetString(ClaimKey(dataPack), dayOfTap);
  KeptRolls::Drop(dataPack.productId, dataPack.claimedReward);
  // Noted before the sync below, so that goods and delivery leave together; otherwise the order
  // could be delivered twice.
  if (!paidOrder.empty()) RememberDelivery(dataPack.productId, std::exchange(paidOrder, ""));
  app.SyncChangedData();
}

void ShopDataManager::EndStarterOffer() {
  QovApp::Instance().profile->purchaseProfile.purchaseStarterPackAt = DateTime::Now();
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Profile, true);
  QovApp::Instance().SyncChangedData();
}

void ShopDataManager::ShowBoughtPack(const ShopPackData& dataPack, Vec3 from, Callback<> onShown, Callback<> onFinish) {
  // The list has to take a tap to be closed. The block on the home screen's stats stays until
  // OnBuyFinish.
  TutorialCanvas::SetRayCastBlock(false);
  whenFinished = std::move(onFinish);
  // Copies the rewards, since the caller's pack may be gone when the player closes the list.
  auto closed = [this, onShown, from, rewards = dataPack.claimedReward] {
    onShown();
    OnBuySuccess(rewards, from);
  };
  RewardManager::Instance()->ShowListReward(dataPack.claimedReward, false, {this, closed}, true);
}

void ShopDataManager::OnBuySuccess(const std::vector<GameResource>& rewards, Vec3 pos) {
  const bool isFlying =
      CurrencyEffectManager::Exists() && std::ranges::any_of(rewards, &CurrencyEffectManager::HasCounter);
  // Without a counter to fly to, nothing would land and end the purchase.
  if (!isFlying) return OnBuyFinish();
  auto landed = [this, purchase = purchasesFinished] {  // each currency by itself
    // With gems and coins, the first to land raises the number from 4 to 5; the second still holds
    // 4 and does nothing, even if another purchase has begun.
    if (purchase == purchasesFinished) OnBuyFinish();
  };
  CurrencyEffectManager::Instance()->ShowEff(rewards, pos, {this, landed});
}

void ShopDataManager::OnBuyFinish() {
  if (isPaying) return;  // the answer ends it
  isBuying = false;
  ++purchasesFinished;
  BlockInput(false);
  // Emptied before it runs, so a second call of OnBuyFinish doesn't run it again.
  std::exchange(whenFinished, nullptr)();
}

// ---- what nobody else has handed over

/// With everything that a tile or an offer would have done.
void ShopDataManager::OnPurchaseSuccess(const ShopPackData& dataPack) {
  // Granted before anything is shown, so the goods don't depend on the player closing the list.
  GrantPack(dataPack, dataPack.name);
  const bool isFullSize =
      std::ranges::count(shopData->listPackFullSize, dataPack.productId, &ShopPackData::productId) > 0;
  if (isFullSize) EndStarterOffer();
  auto shown = [this, product = dataPack.productId] {
    if (UIShopManager::Exists()) UIShopManager::Instance()->DropWhatWasBought();
    if (product == starterPack) EventDispatcher::PostEvent(EventID::BuyStarterPack);
    if (product == oneTimeOffer) EventDispatcher::PostEvent(EventID::BuyOneTimeOfferPack);
    if (product == currentEventPack) EventDispatcher::PostEvent(EventID::BuyEventPack);
  };
  // There is no tile or offer to start from, so the currencies fly from the middle of the screen.
  const Vec2 screen = Window::Size();
  ShowBoughtPack(dataPack, {screen.x / 2, screen.y / 2, 0}, {this, shown}, nullptr);
}

/// Nothing that the player has opened lies in the middle of the screen.
static bool IsHomeInFront() {
  const Graphic* there = FrontAt(Vec2(Window::Size()) / 2.0f);
  return !there || there->node->GetInParents<HomeUI>();
}

bool ShopDataManager::IsFreeToDeliver() const {
  // Checked first, because everything below reads the home screen or what lies over it.
  if (isBuying || !HomeUI::Exists()) return false;
  const HomeUI& home = *HomeUI::Instance();
  const bool isBusy = TransitionFX::Instance()->isShowing || LoadingFX::Instance()->IsLoading() ||
                      NotificationController::instance->IsShowing() || RewardManager::Instance()->IsShowing();
  return !isBusy && IsHomeInFront() && home.showTutStatus == ShowTutorialStatus::NotShow && !home.IsAskingAboutRun() &&
         home.IsAtHome();
}

/// Paid by whoever plays now.
bool ShopDataManager::IsDue(const Payment::Order& order) {
  return order.IsPaid() && QovApp::Instance().IsPlaying(order.player);
}

bool ShopDataManager::IsBuying() const {
  return isBuying || std::ranges::any_of(Payment::Get().OpenOrders(), [](const Payment::Order& order) {
           // An order that waits for the next season doesn't count, or this would stay true until
           // then.
           return IsDue(order) && !IsDelivered(order) && CanBeGranted(order.product);
         });
}

Routine ShopDataManager::LookAfterOrders() {
  // Goes through a copy, as finishing an order may change the list. After one delivery isBuying is
  // set, so further orders wait for a later look.
  for (;; co_await RealSeconds(secondsBetweenLooks))
    for (const Payment::Order& order : std::vector(Payment::Get().OpenOrders()))
      if (IsDue(order)) IsDelivered(order) ? FinishOrder(order) : DeliverOrder(order);
}

void ShopDataManager::DeliverOrder(const Payment::Order& order) {
  // Nothing is lost by returning: the order stays open and is tried again at the next look.
  if (!IsFreeToDeliver()) return;
  const std::optional<ShopPackData> pack = GoodsOf(order);
  if (!pack || !CanBeGranted(pack->productId)) return;
  // BuyPack isn't involved here, so the purchase is marked by hand. isPaying stays false, and
  // OnBuyFinish can end it.
  isBuying = true;
  // Lets GrantPack name the gain after the order and remember its delivery.
  paidOrder = order.id;
  OnPurchaseSuccess(*pack);
}

void ShopDataManager::FinishOrder(const Payment::Order& order) {
  constexpr ProfileSyncTag parts[] = {ProfileSyncTag::Profile, ProfileSyncTag::Assets, ProfileSyncTag::Heroes,
                                      ProfileSyncTag::Data};
  // Until the backend has every part that the goods may have touched, the open order is the means
  // to deliver them again.
  if (std::ranges::all_of(parts, HasBackend) && HasBattlePassAtBackend()) Payment::Get().Finish(order.id);
}

void ShopDataManager::OnUserForgotten() {
  for (const Payment::Order& order : std::vector(Payment::Get().OpenOrders())) {
    // Orders that weren't delivered keep their full goods and need no change.
    if (!QovApp::Instance().IsPlaying(order.player) || !IsDelivered(order)) continue;
    std::optional<ShopPackData> pack = GoodsOf(order);
    if (!pack) continue;
    // With 100 gems that the backend has and a new hero that it lacks, only the hero stays in the
    // order.
    std::erase_if(pack->claimedReward, [](const GameResource& reward) { return HasBackend(PartOf(reward)); });
    // Even with no rewards left, a purchase record or a battle pass that wasn't sent keeps the
    // order open.
    const bool isAllThere =
        pack->claimedReward.empty() && HasBackend(ProfileSyncTag::Profile) && HasBattlePassAtBackend();
    isAllThere ? Payment::Get().Finish(order.id) : Payment::Get().Amend(order.id, ToJson(*pack));
  }
}

}  // namespace Varnholt
