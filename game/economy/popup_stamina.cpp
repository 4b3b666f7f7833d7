/*
 * Runs the popup that refills stamina for a watched video or for gems, within daily limits from
 * the remote config. The day's counts lie in the profile; `LoadData` reads them through
 * `LoadToday` and sets texts, price and buttons, also on a new day or a currency change. Both ways
 * of refilling open a named gain and then meet in `AddStamina`, which adds the energy, stores the
 * new count and plays the effect. The name has to stay in force throughout, because the counts are
 * worked out from known names.
 */
#include "game/economy/popup_stamina.h"

#include "engine/data/numbers.h"
#include "engine/format/number.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/texts/string_extensions.h"
#include "game/core/time/player_day.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/economy/stamina_manager.h"
#include "game/home/home_ui.h"

namespace Varnholt {

using Qov::QovApp;

constexpr double secondTap = 0.5;  // seconds after a tap in which another one buys nothing
constexpr const char *location = "stamina_popup", *refill = "stamina_refill";

static const Qov::RemoteConfigData& Rules() { return Qov::RemoteConfigSDK::Values(); }
static void Report(const char* refillType) {
  CoreAnalytic::SafeLogEvent(false, EventName::stamina_refill, {{EventParam::refill_type, refillType}});
}

void PopupStamina::Show(Callback<> onClose) {
  _onClose = std::move(onClose);
  node->SetActive(true);
}

void PopupStamina::OnStart() {
  btnClose->clicked.Add(this, [this] { Close(); });
  btnFree->clicked.Add(this, &PopupStamina::GetFree);
  btnGem->clicked.Add(this, &PopupStamina::BuyForGems);
}

void PopupStamina::OnEnable() {
  PopupUI::OnEnable();
  // A video may have been asked for before the popup was last hidden; without the reset the free
  // button could stay locked.
  isAskingForVideo = false;
  EventDispatcher::RegisterListener(EventID::NewDay, this, &PopupStamina::LoadData);
  if (GameEvent* changed = GameEventManager::Instance()->onCurrencyChangeEvent.Get())
    changed->AddListener(this, &PopupStamina::LoadData);
  LoadData();
  CoreAnalytic::SafeLogEvent(false, EventName::stamina_purchase_popup_appear);
}

void PopupStamina::OnDisable() {
  EventDispatcher::RemoveListener(EventID::NewDay, this, &PopupStamina::LoadData);
  // The manager can be gone before this popup is, and then there is nothing to unsubscribe from.
  if (!GameEventManager::Exists()) return;
  if (GameEvent* changed = GameEventManager::Instance()->onCurrencyChangeEvent.Get()) changed->RemoveListeners(this);
}

// ---- what is shown

static std::string NameOf(bool isFree, int number) {
  // Day and number make each refill's name unique, and free and paid ones are counted apart.
  // Numbers start at 0.
  return Format(isFree ? "free energy {0} {1}" : "energy {0} {1}", {PlayerDay::Number(), number});
}

// A record of another day is replaced by an empty one. The loops then step over refills whose
// names are already known: with 1 stored and numbers 1 and 2 known, the count becomes 3. That
// result is only returned; `AddStamina` is what stores it.
PopupStaminaData PopupStamina::LoadToday() {
  PopupStaminaData data = QovApp::Instance().profile->GetSerialize(StaminaKey, PopupStaminaData());
  const int today = PlayerDay::Today();
  if (data.dayResetStaminaChange != today) {
    data = {.dayResetStaminaChange = today};
    QovApp::Instance().SetSerialize(StaminaKey, data, true);
  }
  while (Qov::NamedGains::IsKnown(NameOf(true, data.changeFreeStamina))) ++data.changeFreeStamina;
  while (Qov::NamedGains::IsKnown(NameOf(false, data.changeGemStamina))) ++data.changeGemStamina;
  return data;
}

/// The next one of today.
std::string PopupStamina::NameOfRefill(bool isFree) {
  const PopupStaminaData today = LoadToday();
  return NameOf(isFree, isFree ? today.changeFreeStamina : today.changeGemStamina);
}

void PopupStamina::LoadData() {
  const PopupStaminaData today = LoadToday();
  // The count can pass the limit, since it follows the known names. 4 used of 3 shows 0 left, not
  // -1.
  auto chance = [](int used, int most) { return Localized("STAMINA_CHANCE", {std::max(most - used, 0), most}); };
  txtChanceFree->SetText(chance(today.changeFreeStamina, Rules().chanceFree));
  txtChanceGem->SetText(chance(today.changeGemStamina, Rules().chanceGem));
  txtValueGetFree->SetText("x" + std::to_string(Rules().amountGetFree));
  txtValueGetGem->SetText("x" + std::to_string(Rules().amountGetGem));
  // Kept in the field so that `BuyForGems` charges what the button shows.
  price = GetCurrentGemCost(today.changeGemStamina);
  PriceText::Show(*txtValueGem, CurrencyType::Gem, price);
  btnFree->SetInteractable(today.changeFreeStamina < Rules().chanceFree && !isAskingForVideo);
  btnGem->SetInteractable(today.changeGemStamina < Rules().chanceGem);
}

int PopupStamina::GetCurrentGemCost(int timeBuyGemInDay) {
  const std::string_view price = StringExtensions::EntryOfList(Rules().amountGemStep, timeBuyGemInDay);
  // An entry that can't be read as a number falls back to the plain price in the config.
  return TextToNumber<int>(price).value_or(Rules().amountGem);
}

// ---- refills

void PopupStamina::GetFree() {
  // Set before `LoadData`, which then disables the free button, so no second video can be asked
  // for while this one is pending.
  isAskingForVideo = true;
  LoadData();
  // Remembers who asked. If another player is signed in when the video ends, it counts as not
  // watched and no energy is given.
  auto ended = [this, player = QovApp::Instance().id](bool isWatched) {
    OnVideoEnd(isWatched && QovApp::Instance().id == player);
  };
  AdsManager::Instance()->ShowRewardAds(VideoReward::None, {this, ended}, refill);
  Report("reward_ads");
}

void PopupStamina::OnVideoEnd(bool isWatched) {
  isAskingForVideo = false;
  // The name is worked out when the video ends, not when it starts, so it fits the count and the
  // day of that moment.
  const Qov::GainFor refillOfToday(NameOfRefill(true));
  isWatched ? AddStamina(Rules().amountGetFree, true) : LoadData();
}

void PopupStamina::BuyForGems() {
  // `exchange` moves the limit even for a refused tap. A tap at 10.0 sets it to 10.5; one at 10.3
  // is refused and moves it to 10.8.
  if (Time::Unscaled() < std::exchange(deafUntil, Time::Unscaled() + secondTap)) return;
  if (!CurrencyManager::Instance()->HasEnoughCurrency(CurrencyType::Gem, price)) return ShowLackOfGems();
  // Made before the payment, so taking the gems and adding the energy run under one name.
  const Qov::GainFor refillOfToday(NameOfRefill(false));
  if (CurrencyManager::Instance()->RemoveCurrency(CurrencyType::Gem, price, location, refill))
    AddStamina(Rules().amountGetGem, false);
  Report("gem");
}

void PopupStamina::AddStamina(int amount, bool isFree) {
  StaminaManager::Instance()->AddStamina(amount, location, refill);
  // Must follow the gain above: only then does `LoadToday` find its name and step the count on.
  // `LoadData` afterwards shows the new chances and price.
  QovApp::Instance().SetSerialize(StaminaKey, LoadToday(), true);  // its name counts
  LoadData();
  if (!CurrencyEffectManager::Exists() || !IsActive()) return;  // closed while the video ran
  const Ref<Button>& pressed = isFree ? btnFree : btnGem;
  // Posted when the effect has landed, not when the energy is added.
  auto landed = [this] { EventDispatcher::PostEvent(EventID::Stamina, this); };
  CurrencyEffectManager::Instance()->ShowEff({{ItemCategory::Currency, int(CurrencyType::Stamina), amount}},
                                             &AreaOf(*pressed->node), {this, landed});
}

// ---- the way to the shop

void PopupStamina::ShowLackOfGems() { NotificationController::instance->ShowLack({this, &PopupStamina::OpenShop}); }

void PopupStamina::OpenShop() {
  Close();
  // The field is emptied before the call, so this callback can't be run a second time from here.
  std::exchange(_onClose, nullptr)();
  GameEventManager& asked = *GameEventManager::Instance();
  // Set ahead of both ways, so the target is in place whether the home screen opens the shop at
  // once or the main menu has to be loaded first.
  asked.shopTargetShow = ShopTargetShow::Resource;
  if (HomeUI::Exists()) return HomeUI::Instance()->ClickShop();
  asked.isNeedFadeOut = asked.isNeedOpenShopTab = true;
  SceneLoaderHelper::LoadSceneAddictive(SceneName::MainMenuScene, false);
}

}  // namespace Varnholt
