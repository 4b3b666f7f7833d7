/*
 * Sells the quick rewards for a video or for energy. Both buttons end in ClaimReward, which picks
 * the reward name, the count and the paying step by isAds, then leaves the payout to PayClaim.
 * Each path first notes since when the day's chances have been there, and the controller checks
 * that moment when the chance is used. LoadData redraws everything from the controller and the
 * remote values, and runs again whenever one of these steps may have changed a button.
 */
#include "game/home/expedition/afk_quick_collect_popup.h"

#include "engine/format/number.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/player_day.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/reward_claim.h"
#include "game/economy/stamina_manager.h"
#include "game/home/expedition/afk_collect_controller.h"
#include "game/home/expedition/expedition_squad.h"

namespace Varnholt {

using Qov::QovApp;

constexpr const char *byAds = "expendition_rush_ads", *byStamina = "expendition_rush_energy";

static std::optional<DateTime> ChancesSince() {
  return QovApp::Instance().profile->dailyRewardProfile.latestUseAdsToAfkCollect;
}
static void Report(const char* event, const char* counter) {
  CoreAnalytic::SafeLogEvent(false, event,
                             {{EventParam::rush_count, PlayerPrefsData::IncreaseDailyCountEvent(counter)}});
}

void AfkQuickCollectPopup::OnStart() {
  ExpeditionPopup::OnStart();
  btnCollectByAds->clicked.Add(this, [this] { CollectByAds(); });
  btnCollectByStamina->clicked.Add(this, &AfkQuickCollectPopup::CollectByStamina);
  AfkCollectController::instance->onAfkDataUptime.Add(this, &AfkQuickCollectPopup::LoadData);
  // Energy decides whether the second button can be pressed, so a change of it has to reload the
  // panel.
  EventDispatcher::RegisterListener(EventID::Stamina, this, &AfkQuickCollectPopup::LoadData);
}

void AfkQuickCollectPopup::OnEnable() {
  ExpeditionPopup::OnEnable();
  squad->Hurry();
}

void AfkQuickCollectPopup::LoadData() {
  const AfkCollectController& expedition = *AfkCollectController::instance;
  const int adsSlot = expedition.GetQuickCollectByAdsSlot(), staminaSlot = expedition.GetQuickCollectByStaminaSlot();
  listReward = expedition.GetQuickCollectRewards();
  txtSlotQuickCollectByAds->SetText(Localized("EXPEDITION_CHANCES", {adsSlot}));
  txtSlotQuickCollectByStamina->SetText(Localized("EXPEDITION_CHANCES", {staminaSlot}));
  // Kept in the member so that a claim charges what the button last showed. A price of 5 reads
  // "x5", and 0 reads as free.
  price = Qov::RemoteConfigSDK::Values().CostAfkCollectByStamina;
  txtCostQuickCollectByStamina->SetText(price == 0 ? Localized("FREE") : "x" + std::to_string(price));
  PriceText::Follow(*txtCostQuickCollectByStamina, CurrencyType::Stamina, price);
  btnCollectByAds->SetInteractable(adsSlot > 0 && !isAskingForVideo && !IsBeingClaimed(byAds));
  btnCollectByStamina->SetInteractable(staminaSlot > 0 && StaminaManager::Instance()->EnoughStamina(price) &&
                                       !IsBeingClaimed(byStamina));
  ShowRewards();
  notiAds->SetActive(adsSlot > 0);
}

Task<> AfkQuickCollectPopup::CollectByAds() {
  // Set before LoadData, which then disables the button, so a second video can't be asked for
  // while the first is pending.
  isAskingForVideo = true;
  LoadData();
  Report(EventName::rush_by_ads, "afk_rush_ads");
  // Profile and chances are noted before the wait. A video may run past midnight, and the claim
  // must still count for the day on which it was started.
  const std::shared_ptr<VnUserProfile> profile = QovApp::Instance().profile;
  const std::optional<DateTime> chancesSince = ChancesSince();
  const bool isWatched = co_await AdsManager::Instance()->WatchRewardAds(VideoReward::None, "expendition_rush");
  isAskingForVideo = false;
  // If another profile has been loaded during the video, nothing is claimed, since the chance
  // belonged to the earlier one.
  if (isWatched && QovApp::Instance().profile == profile) ClaimReward(true, chancesSince);
  if (IsAlive()) LoadData();
}

void AfkQuickCollectPopup::CollectByStamina() {
  Report(EventName::rush_by_energy, "afk_rush_energy");
  ClaimReward(false, ChancesSince());
}

/// The energy goes with the chance, once it is known what comes for it.
bool AfkQuickCollectPopup::TakeStaminaAndChance(int price, const std::optional<DateTime>& chancesSince) {
  StaminaManager& stamina = *StaminaManager::Instance();
  // The order matters: energy is checked first, then the chance is used, and only then is the
  // energy taken. If either test fails, no energy is spent, and a lack of energy doesn't cost a
  // chance.
  if (!stamina.EnoughStamina(price) || !AfkCollectController::instance->ClaimByStamina(chancesSince)) return false;
  stamina.MinusStamina(price, location, byStamina);
  return true;
}

Task<> AfkQuickCollectPopup::ClaimReward(bool isAds, std::optional<DateTime> chancesSince) {
  const char* name = isAds ? byAds : byStamina;
  // The price is copied because LoadData may rewrite the member while the payment runs. The lambda
  // doesn't use the popup itself, as TakeStaminaAndChance is static.
  auto take = [=, price = price] {
    return isAds ? AfkCollectController::instance->ClaimByAds(chancesSince) : TakeStaminaAndChance(price, chancesSince);
  };
  const AfkCollectController& expedition = *AfkCollectController::instance;
  const int left = isAds ? expedition.GetQuickCollectByAdsSlot() : expedition.GetQuickCollectByStaminaSlot();
  // The number of chances left tells several claims of one day apart: on day 200 with 3 left, the
  // video gives "expendition_rush_ads 200 3", and with 2 left "expendition_rush_ads 200 2".
  const std::string gain = Format("{0} {1} {2}", {name, PlayerDay::Number(), left});
  auto paying = PayClaim({name, expedition.GetQuickCollectRewards(), location, name, take, gain});
  if (IsAlive()) LoadData();
  if (const auto rewards = co_await paying) {
    EventDispatcher::PostEvent(EventID::QuickCollect);
    OnPaid(*rewards);
  }
  if (IsAlive()) LoadData();
}

}  // namespace Varnholt
