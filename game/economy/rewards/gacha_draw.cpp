/*
 * Takes one draw from a chest through all its steps and decides what can pay for it. Run asks the
 * backend for the result first, then plays the video if that is the price, then lets Buy take the
 * price and grant the rewards, and only then opens the chest. Until Buy succeeds nothing has been
 * taken, so each early exit leaves wallet and timers as they were. A shared flag, held by Turn,
 * tells others that a draw is under way.
 */
#include "game/economy/rewards/gacha_draw.h"

#include "engine/reflection/static.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/world_time_api.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_manager.h"
#include "game/economy/rewards/show_gacha_reward_panel.h"
#include "game/economy/rewards/unpaid_draws.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/home/home_ui.h"

namespace Varnholt {

namespace {

constexpr const char* eventLabel = "open_chest";

Static<bool> isUnderWay;

// Lives in Run's frame, so the flag and the block on the home screen are lifted on each way out,
// exceptions included.
struct Turn {
  Turn() { Set(true); }
  ~Turn() { Set(false); }
  static void Set(bool isBusy) {
    *isUnderWay = isBusy;
    if (HomeUI::Exists()) HomeUI::Instance()->SetStatsBlock(isBusy);
  }
};

// Videos and plain free draws have separate timers, so using one doesn't delay the other.
DateTime NextFree(ChestOpenType openType) {
  return openType == ChestOpenType::Ads ? PlayerPrefsData::GetAdsNormalGradeGachaDateTime()
                                        : PlayerPrefsData::GetFreeNormalGradeGachaDateTime();
}

/// As the reports have it, a draw for a video is a free one.
ChestOpenType Reported(ChestOpenType openType) {
  return openType == ChestOpenType::Ads ? ChestOpenType::Free : openType;
}

}  // namespace

bool GachaDraw::IsUnderWay() { return *isUnderWay; }

CurrencyType GachaDraw::KeyOf(ChestType chest) {
  return chest == ChestType::Obsidian ? CurrencyType::HideGradeKey : CurrencyType::NormalGradeKey;
}

int GachaDraw::KeysFor(ChestType chest) { return CurrencyManager::Instance()->GetCurrencyAmount(KeyOf(chest)); }

GameResource GachaDraw::GemPriceOf(ChestType chest) {
  // The pack is recognised by the key it costs, and its alternative price is the one in gems.
  // Without a match or an alternative the result has no amount, which IsAffordable refuses.
  for (const ShopPackData& pack : ShopDataManager::Instance()->shopData->listGachaPack)
    if (pack.priceNormal && pack.priceNormal->id == int(KeyOf(chest)))
      return pack.altPriceNormal.value_or(GameResource());
  return {};
}

// ---- the price

bool GachaDraw::IsFree() const { return openType == ChestOpenType::Free || openType == ChestOpenType::Ads; }

GameResource GachaDraw::Price() const {
  if (IsFree()) return {};
  return openType == ChestOpenType::Key ? GameResource{ItemCategory::Currency, int(KeyOf(chest)), 1}
                                        : GemPriceOf(chest);
}

bool GachaDraw::IsAffordable() const {
  if (IsFree()) {
    const DateTime next = NextFree(openType);  // the present, for whoever never had one
    // Only the silver chest has free draws, and only once the timer has run out.
    return chest == ChestType::Silver && next <= WorldTimeAPI::GetCurrentDateTime();
  }
  const GameResource price = Price() * count;
  // An amount of zero is a missing price; without this test such a draw would pass as paid.
  return price.amount > 0 && CurrencyManager::Instance()->HasEnoughCurrency(CurrencyType(price.id), price.amount);
}

std::optional<GachaDraw> GachaDraw::FirstAffordable(const std::vector<GachaDraw>& draws) {
  const auto found = std::ranges::find_if(draws, &GachaDraw::IsAffordable);
  return found == draws.end() ? std::nullopt : std::optional(*found);
}

bool GachaDraw::Buy(const std::vector<GameResource>& drawn, const DateTime& begun) const {
  // Asked again, because the wallet may have changed while the backend answered or the video
  // played.
  if (!IsAffordable()) return false;
  const char* location = isReopened ? "gacha_result_scene" : "shop_scene";
  const GameResource price = Price() * count;
  // Counted from the start of the draw, so waiting doesn't cost the player time: if the interval
  // were 30 minutes, a draw begun at 12:00 and paid at 12:02 would be free again at 12:30.
  const DateTime next = begun + TimeSpan::FromMinutes(Qov::RemoteConfigSDK::Values().freeNormalGradeTimeInMinutes);
  const bool isForVideo = openType == ChestOpenType::Ads;
  const std::string gain = IsFree() ? PlayerPrefsData::NameOfNextDraw(isForVideo) : "";
  if (isForVideo)
    PlayerPrefsData::SetAdsNormalGradeGachaDateTime(next);
  else if (IsFree())
    PlayerPrefsData::SetFreeNormalGradeGachaDateTime(next);
  else if (!CurrencyManager::Instance()->RemoveCurrency(CurrencyType(price.id), price.amount, location, eventLabel))
    return false;
  // Reached only when the timer is set or the currency removed, with no suspension in between. It
  // gets the price of one draw, not the total.
  UnpaidDraws::Grant(chest, drawn, Price(), gain);
  return true;
}

// ---- the whole way

Task<GachaDraw::End> GachaDraw::Run(GachaDraw draw, Ref<const Component> asker) {
  const Turn turn;
  // Taken before the first wait, as Buy sets the next free draw by it.
  const DateTime begun = WorldTimeAPI::GetCurrentDateTime();
  const ProcessRewardResult drawn = co_await RewardManager::Instance()->ProcessGacha(draw.chest, draw.count);
  if (!asker) co_return End::NotPaid;
  if (!drawn.isSuccess) {
    ShowGachaRewardPanel::LogChestOpenFailed(draw.chest, draw.openType);
    ChestDataManager::ShowNetworkErrorMessage();
    co_return End::NoAnswer;
  }
  EventDispatcher::PostEvent(EventID::LoadNotify);
  // The video comes after the backend's answer, so nobody watches one for a draw that then fails.
  if (draw.openType == ChestOpenType::Ads &&
      !co_await AdsManager::Instance()->WatchRewardAds(VideoReward::ShopPack, eventLabel))
    co_return End::NotPaid;
  // The video may have taken long, so the asker is checked once more right before the price is
  // taken.
  if (!asker || !draw.Buy(drawn.rewards, begun)) co_return End::NotPaid;

  const auto report =
      draw.isReopened ? &ShowGachaRewardPanel::LogChestReopenClick : &ShowGachaRewardPanel::LogChestShopClick;
  report(draw.chest, Reported(draw.openType));
  // The draw is paid by now, so the asker no longer matters. The gem price goes along even after a
  // draw for a key, since the panel offers the next one with it.
  co_await RewardManager::Instance()->OpenGacha(drawn.rewards, draw.chest, GemPriceOf(draw.chest), !draw.isReopened,
                                                draw.initPrice);
  co_return End::Opened;
}

}  // namespace Varnholt
