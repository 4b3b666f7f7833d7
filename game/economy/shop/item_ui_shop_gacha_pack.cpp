/*
 * Offers draws from one chest and keeps the button in step with what the player can afford.
 * `UpdateUI` and `OnDraw` both ask `NextDraw`, so a tap runs what is possible at that moment, even
 * if the label is older. `UpdateUI` also restarts the two things that call it later: the countdown
 * to the free draw and the wait for a video. The guarantee text is apart from this and is worked
 * out from the opened boxes in the profile.
 */
#include "game/economy/shop/item_ui_shop_gacha_pack.h"

#include "engine/base/strings.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/event_time_countdown_helper.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/asset_configs.h"
#include "game/economy/rewards/gacha_draw.h"
#include "game/economy/rewards/unpaid_draws.h"
#include "game/economy/shop/show_chest_info.h"
#include "game/economy/shop/ui_shop_manager.h"

namespace Varnholt {

void ItemUIShopGachaPack::OnStart() {
  btnDraw->clicked.Add(this, &ItemUIShopGachaPack::OnDraw);
  btnShowInfo->clicked.Add(this, &ItemUIShopGachaPack::ShowInfo);
  for (EventID drawn : {EventID::OpenGachaSuccess, EventID::OpenChest})
    EventDispatcher::RegisterListener(drawn, this, &ItemUIShopGachaPack::UpdateGuarantee);
  LocalizationManager::instance->onLanguageChange.Add(this, [this] {
    // A hidden tile can skip this, as `OnEnable` brings both up to date.
    if (IsActive()) UpdateUI(), UpdateGuarantee();
  });
}

void ItemUIShopGachaPack::OnEnable() {
  UpdateUI();
  UpdateGuarantee();
  // Listens only while the tile is enabled, unlike the listeners of `OnStart`, so `OnDisable` has
  // to take it off or each opening would add another.
  if (GameEvent* changed = GameEventManager::Instance()->onCurrencyChangeEvent.Get())
    changed->AddListener(this, &ItemUIShopGachaPack::UpdateUI);
}

void ItemUIShopGachaPack::OnDisable() {
  // The manager may be gone before the tile is.
  if (!GameEventManager::Exists()) return;
  if (GameEvent* changed = GameEventManager::Instance()->onCurrencyChangeEvent.Get()) changed->RemoveListeners(this);
}

/// A draw may be free by now.
void ItemUIShopGachaPack::OnPause(bool isAway) {
  if (!isAway) UpdateUI();
}

void ItemUIShopGachaPack::ShowInfo() { ShowChestInfo::Instance()->ShowInfo(chestType); }

// ---- a draw

std::optional<GachaDraw> ItemUIShopGachaPack::NextDraw() const {
  // A result of 0 from `KeysFor` becomes 1, so the entry never asks for zero draws; a large one is
  // cut to `mostDraws`.
  const int forKeys = std::clamp(GachaDraw::KeysFor(chestType), 1, GachaDraw::mostDraws);
  return GachaDraw::FirstAffordable({{chestType, 1, ChestOpenType::Free},
                                     {chestType, forKeys, ChestOpenType::Key},
                                     {chestType, 1, ChestOpenType::Ads},
                                     {chestType, 1, ChestOpenType::Gem}});
}

void ItemUIShopGachaPack::OnDraw() {
  // The question names no chest, so a draw from another one blocks this button too.
  if (GachaDraw::IsUnderWay()) return;
  if (const std::optional<GachaDraw> draw = NextDraw())
    HandleReward(*draw).Forget();
  else
    NotificationController::instance->ShowPopupNotEnoughResources(
        {UIShopManager::Instance(), &UIShopManager::ScrollToGemPacks});
}

Task<> ItemUIShopGachaPack::HandleReward(GachaDraw draw) {
  co_await GachaDraw::Run(draw, this);
  if (IsAlive()) UpdateUI();
}

// ---- what it says

void ItemUIShopGachaPack::UpdateUI() {
  const std::optional<GachaDraw> draw = NextDraw();
  // When nothing can be afforded, the tile shows a single draw for gems, and `PriceColor` gets
  // false for it.
  const ChestOpenType openType = draw ? draw->openType : ChestOpenType::Gem;
  const bool isFree = openType == ChestOpenType::Free, isForKeys = openType == ChestOpenType::Key,
             isForVideo = openType == ChestOpenType::Ads;
  const int price = GachaDraw::GemPriceOf(chestType).amount;
  txtDrawAmount->SetText(Localized("DRAW", {draw ? draw->count : 1}));
  txtDrawAmount->node->SetActive(!isForVideo);
  txtFreeObj->SetActive(isFree);
  txtAdsObj->SetActive(isForVideo);
  txtNumKey->SetText("x" + std::to_string(draw ? draw->count : 1));
  txtNumKey->node->Parent()->SetActive(isForKeys);
  txtPriceGem->SetText("x" + std::to_string(price));
  txtPriceGem->SetColor(SpriteDataManager::PriceColor(draw.has_value()));
  txtPriceGem->node->Parent()->SetActive(openType == ChestOpenType::Gem && price > 0);
  Noti->SetActive(isFree || isForKeys);
  const bool isWaiting = chestType == ChestType::Silver && !isFree;
  // The countdown also runs unseen. While a silver chest offers a video, the label is hidden, but
  // the end of the countdown still has to bring the free draw.
  CountDown(isWaiting, isWaiting && !isForVideo);
  // Stopped at each update, so repeated ones don't leave several routines asking for a video.
  video.Stop();
  if (isWaiting && !HasVideo()) video = StartRoutine(AwaitVideo());
}

bool ItemUIShopGachaPack::HasVideo() const {
  // Asks for the video alone, since `NextDraw` would return keys first and hide that a video is
  // there.
  return GachaDraw::FirstAffordable({{chestType, 1, ChestOpenType::Ads}}).has_value();
}

/// It may come before the next free draw.
Routine ItemUIShopGachaPack::AwaitVideo() {
  while (!HasVideo()) co_await RealSeconds(1);
  UpdateUI();
}

/// To the next free draw, also unseen.
void ItemUIShopGachaPack::CountDown(bool isWaiting, bool isShown) {
  // Stopped even when no new one follows, or the old countdown would go on writing to the label.
  countdown.Stop();
  txtTime->SetEnabled(isShown);
  if (isWaiting)
    countdown =
        EventTimeCountdownHelper::CountdownTime(PlayerPrefsData::GetFreeNormalGradeGachaDateTime(), txtTime.Get(),
                                                FomatTime::HaMaS, 1, Localized("FREE_IN"), [this] { UpdateUI(); });
}

void ItemUIShopGachaPack::UpdateGuarantee() {
  const GameGachaRateDto* rate = ChestDataManager::GetGachaRate(chestType);
  txtDescription->SetText(rate ? Localized(rate->description) : "");
  // The test for a count above 0 also keeps the remainder below from dividing by zero.
  const bool isShown = rate && !rate->guaranteeDescription.empty() && rate->guaranteeCount > 0;
  txtGuaranteeDescriptionWrapper->SetActive(isShown);
  if (!isShown) return;
  int opened = 0;
  for (const PlayerGachaBoxViewModel& box : Qov::QovApp::Instance().profile->gachaBoxes)
    if (box.gachaBoxId == int(chestType)) opened = box.openCount - UnpaidDraws::Count(chestType);
  // With a guarantee at 10, 25 opened and 2 of them unpaid, 23 % 10 is 3 and 7 remain. At exactly
  // 20 it says 10, never 0. `std::max` covers more unpaid draws than opened boxes.
  const int remaining = rate->guaranteeCount - std::max(opened, 0) % rate->guaranteeCount;
  txtGuaranteeDescription->SetText(
      ReplaceAll(Localized(rate->guaranteeDescription), "__remainCount__", std::to_string(remaining)));
}

}  // namespace Varnholt
