/*
 * Fills the relic tab with one cell per relic and runs the roll that wins a new one. OnEnable
 * rebuilds cells, price and buttons from RelicDatabase and the stored tutorial step, and points a
 * hand at the roll button while that roll is free. A click on it goes through RollCard, which
 * takes the coins or ends the free step, draws, and starts the animation and its sound. EndShow
 * then rebuilds the cells, stops the sound and closes the animation; OnDisable clears up if the
 * tab is left earlier.
 */
#include "game/roguelike/relics/relic_card_canvas.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/money_format.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/currency_manager.h"
#include "game/home/home_ui.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/roguelike/relics/card_detail_panel.h"
#include "game/roguelike/relics/card_draw_animation.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/roguelike/relics/relic_card_ui.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

namespace {

constexpr const char* feature = "Relic";
// Starts at 1, so a stored step of 0 does not count as free in IsRollFree.
enum Step { PointAtRoll = 1, RollForFree, Done };  // of its tutorial
constexpr float bonusVolume = 0.15f;
constexpr Vec2 handOffset{220, 0};  // beside the word that the roll is free

void TellThatAllAreUnlocked() { HomeUI::Inform("RELIC_ALL_UNLOCKED", "OK"); }

void BuyCoins() {
  GameEventManager::Instance()->shopTargetShow = ShopTargetShow::Resource;
  HomeUI::Instance()->ClickShop();
}

}  // namespace

bool RelicCardCanvas::IsRollFree() {
  const int step = PlayerPrefsData::GetFtueStep(feature);
  return step == PointAtRoll || step == RollForFree;
}

void RelicCardCanvas::OnStart() {
  rollBtn->clicked.Add(this, [this] {
    CoreAnalytic::SafeLogEvent(false, EventName::bc_relic_roll);
    RollCard();
  });
  allRelicsUnlockedBtn->clicked.Add(this, &TellThatAllAreUnlocked);
  backBtn->clicked.Add(this, [] { HomeUI::Instance()->ShowBattlePanel(); });
  LocalizationManager::instance->onLanguageChange.Add(this, [this] { InitCards(), UpdatePriceText(); });
}

void RelicCardCanvas::OnEnable() {
  InitCards();
  UpdatePriceText();
  SetupButtons();
  CheckTut();
  CoreAnalytic::SafeLogEvent(false, EventName::relic_scene_apper);
}

void RelicCardCanvas::OnDisable() {
  if (IsRollFree()) TutorialCanvas::StopShowHand();
  // RollCard refuses while this node is active, so it must not stay on after the tab has been
  // left.
  cardDrawAnimation->node->SetActive(false);
  cardDetailPanel->node->SetActive(false);
  StopSound();
}

// ---- the catalogue

void RelicCardCanvas::InitCards() {
  for (Node* old : relicCardContainer->Children()) Destroy(old);
  for (const Ref<BaseRelicCard>& card : RelicDatabase::Instance()->relicCardDB->GetUniqRelicCard(true))
    AddCard(card->id);
  Copy(emptyCardUIPrefab, relicCardContainer.Get());
}

void RelicCardCanvas::AddCard(int id) {
  Node* cell = Copy(*relicCardUIPrefab, relicCardContainer.Get());
  auto* card = cell->GetInChildren<RelicCardUI>(true);
  const RelicUnlockedData* owned = RelicDatabase::Instance()->GetRelicData(id);
  cell->Get<Button>()->SetInteractable(owned);
  if (!owned) return card->SetLocked();
  card->SetData(*owned);
  // The handler keeps a copy of the data, not the pointer into the database, so it shows the level
  // as of the last InitCards.
  cell->Get<Button>()->clicked.Add(this, [this, data = *owned] { ShowCardDetails(data); });
}

void RelicCardCanvas::ShowCardDetails(const RelicUnlockedData& data) { cardDetailPanel->SHowCardDetails(data); }

void RelicCardCanvas::SetupButtons() {
  // Cards below their full level still count as left, including ones the player owns.
  const bool isAnyLeft = !RelicDatabase::Instance()->relicCardDB->GetUniqRelicCard(false).empty();
  rollBtn->node->SetActive(isAnyLeft);
  allRelicsUnlockedBtn->node->SetActive(!isAnyLeft);
}

void RelicCardCanvas::UpdatePriceText() {
  const int price = RelicDatabase::Instance()->GetRollPrice();
  const bool isFree = IsRollFree();
  rollPriceText->SetText(isFree ? Localized("FREE") : MoneyFormat::FormatMoney(price, "F1"));
  PriceText::Follow(*rollPriceText, CurrencyType::Coin, isFree ? 0 : price);
  coin->SetActive(!isFree);
}

void RelicCardCanvas::CheckTut() {
  if (!IsRollFree()) return;
  RelicDatabase::Instance()->customTargetCard = customCard;
  auto tapped = [] {
    // RollForFree is still a free step, so the price stays at nothing until EndFreeRoll stores
    // Done.
    PlayerPrefsData::SetFtueStep(feature, RollForFree);
    CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_30);
  };
  TutorialCanvas::ShowHand(*rollBtn, handOffset, {this, tapped}, {.follow = true});
}

// ---- the roll

void RelicCardCanvas::RollCard() {
  // The flag covers the time in which the step is still being stored: IsRollFree would still say
  // yes, and a second click would get another free roll.
  if (cardDrawAnimation->node->IsActive() || isFreeRollEnding) return;
  RelicDatabase& relics = *RelicDatabase::Instance();
  // Checked before paying, so that no coins go when nothing can be drawn.
  if (relics.relicCardDB->GetUniqRelicCard(false).empty()) return TellThatAllAreUnlocked();
  // Read once, before EndFreeRoll can change the step, so that payment and tutorial agree on this
  // roll.
  const bool isFree = IsRollFree();
  if (!isFree && !PayForRoll()) return;
  const RelicUnlockedData won = *relics.Roll();
  if (isFree) EndFreeRoll();
  UpdatePriceText();
  cardDrawAnimation->ShowRelicAnimation(won);
  sound = StartRoutine(IEPlaySound());
  Report(won);
}

bool RelicCardCanvas::PayForRoll() {
  CurrencyManager& wallet = *CurrencyManager::Instance();
  const int price = RelicDatabase::Instance()->GetRollPrice();
  const Qov::GainFor relics("relics");
  if (wallet.HasEnoughCurrency(CurrencyType::Coin, price))
    return wallet.RemoveCurrency(CurrencyType::Coin, price, "relic_scene", "relic_roll");
  NotificationController::instance->ShowPopupNotEnoughResources(&BuyCoins);
  return false;
}

Task<> RelicCardCanvas::EndFreeRoll() {
  isFreeRollEnding = true;
  co_await PlayerPrefsData::SetFtueStepOfGift(feature, Done);
  EventDispatcher::PostEvent(EventID::LoadNotify);
  // The tab may have been destroyed during the wait; past this point its members may be touched
  // only if it is still alive.
  if (!IsAlive()) co_return;
  isFreeRollEnding = false;
  UpdatePriceText();
}

void RelicCardCanvas::Report(const RelicUnlockedData& won) const {
  const BaseRelicCard& card = *RelicDatabase::Instance()->GetCardConfig(won.id);
  CoreAnalytic::SafeLogEvent(false, EventName::relic_roll_result,
                             {{EventParam::relic_name, card.cardTitle},
                              {EventParam::relic_rarity, EnumToText(TypeOf<GameRarity>(), int64_t(card.rarity))},
                              {EventParam::relic_star, won.level}});
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_32);
}

void RelicCardCanvas::EndShow() {
  // Cells come first, so the new relic or level is already there when the animation closes.
  InitCards();
  StopSound();
  cardDrawAnimation->Get<PopIn>()->Close();
}

// ---- its sound

Routine RelicCardCanvas::IEPlaySound() {
  if (!SoundManager::instance) co_return;
  _sfxChannel = SoundManager::instance->PlayOpenChest1(bonusVolume);
  SoundManager::instance->StopMusicBackground();
  co_await RealSeconds(timePlayMusic);
  _sfxChannel = none;
  SoundManager::instance->PlayMusicBackground();
}

// Stopping the routine first keeps it from bringing back the music a second time. With no channel
// the sound has either not begun or run its full time, and the music needs nothing. Clearing the
// channel makes a second call, as from OnDisable after EndShow, return early.
void RelicCardCanvas::StopSound() {
  sound.Stop();
  if (_sfxChannel == none || !SoundManager::instance) return;
  SoundManager::instance->StopSound(std::exchange(_sfxChannel, none));
  SoundManager::instance->PlayMusicBackground();
}

}  // namespace Varnholt
