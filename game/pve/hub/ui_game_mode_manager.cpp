/*
 * Fills the tab of mode cards and opens whichever mode is tapped. UpdateUIs is the one refresh: it
 * refills the daily tickets, redraws the cards and the rush popup, then puts countdowns on cards
 * that lack a ticket. It runs at the start, and again on a change of language or tickets, on
 * return from a pause and when a countdown ends. Taps on the rush, tower and defence cards share
 * their click methods with CheckShowBtn, which serves a request left in GameEventManager.
 */
#include "game/pve/hub/ui_game_mode_manager.h"

#include "engine/ui/controls/control.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_mode.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/economy/daily_tickets.h"
#include "game/home/home_ui.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/pve/defence/ui_popup_defender_mode.h"
#include "game/pve/game_mode_data.h"
#include "game/pve/hub/game_mode_card_ui.h"
#include "game/pve/hub/popup_resource_rush.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/rushes/farm_tower_data.h"

namespace Varnholt {

using Qov::QovApp;

constexpr float tutorialDelay = 0.25f;  // seconds
// One key for two lookups: whether the feature is unlocked, and how far its tutorial has come.
constexpr const char* defence = "TowerDefender";

static int TicketsOf(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }

const Ref<FarmTowerData>& UIGameModeManager::FarmTowerData() { return PVEDataManager::Instance()->farmTowerData; }
const Qov::RemoteConfigData& UIGameModeManager::RemoteConfigData() { return Qov::RemoteConfigSDK::Values(); }

void UIGameModeManager::OnStart() {
  UpdateUIs();
  LocalizationManager::instance->onLanguageChange.Add(this, &UIGameModeManager::UpdateUIs);
  EventDispatcher::RegisterListener(EventID::UpdateCurrencyText, this, &UIGameModeManager::OnUpdateCurrency);
  // The string has to match the name listed under METHODS in the class.
  After("CheckTut", tutorialDelay);
  // Comes after UpdateUIs, so a popup opened here already shows today's tickets.
  CheckShowBtn();
  CoreAnalytic::SafeLogEvent(false, EventName::event_scene_appear);
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_46);
}

// ---- cards

void UIGameModeManager::ShowCards() {
  ShowCardOfRush(*goldRushCardUI, FarmResourceType::Coin, EventName::bc_gold_rush);
  ShowCardOfRush(*soulRushCardUI, FarmResourceType::Soul, EventName::bc_soul_rush);

  const int videosLeft = QovApp::Instance().profile->dailyRewardProfile.numBossTowerAd;
  // A video is offered only in place of a missing ticket: 0 tickets with 2 videos left gives true,
  // 1 ticket or no videos gives false.
  const bool needsVideo = TicketsOf(CurrencyType::TowerTicket) < 1 && videosLeft > 0;
  auto climb = [this] {
    CoreAnalytic::SafeLogEvent(false, EventName::bc_lonely_tower);
    TowerClick();
  };
  towerCardUI->SetUI(PVEDataManager::GetCurrentTowerLevel().level, climb, needsVideo);

  auto defend = [this] {
    CoreAnalytic::SafeLogEvent(false, EventName::bc_crystal_defense);
    DefenderClick();
  };
  defenseCardUI->SetUI(UIPopupDefenderMode::CurrentStage(), defend, UIPopupDefenderMode::IsForVideo());
  defenseCardUI->SetStats(!ServiceContainer::instance->IsFeatureUnlock(defence),
                          RemoteConfigData().levelRpgUnlockTowerDefender);

  // The lock is looked up again at the tap, so a card drawn earlier still leads to the right
  // place.
  auto sail = [] { HomeUI::IsBaseOpen() ? HomeUI::Instance()->ShowBase() : HomeUI::ShowLockedBase(); };
  pvpCardUI->SetUI(0, sail, false);
  pvpCardUI->SetStats(!HomeUI::IsBaseOpen(), RemoteConfigData().levelRpgUnlockWorldMap);
}

void UIGameModeManager::ShowCardOfRush(GameModeCardUI& card, FarmResourceType type, const char* event) {
  const bool needsVideo = PopupResourceRush::Tickets(type) < 1 && PopupResourceRush::VideosLeft(type) > 0;
  // The lambda keeps `event` as a bare pointer until the tap, so callers must pass text that
  // outlives the card, such as a constant.
  auto open = [=, this] {
    ResourceRushClick(type);
    CoreAnalytic::SafeLogEvent(false, event);
  };
  card.SetUI(PopupResourceRush::NextStage(type), open, needsVideo);
}

/// Also when a new day begins while the tab is open.
void UIGameModeManager::UpdateUIs() {
  // Has to come first, since the steps below read the ticket counts.
  DailyTickets::Refill();
  ShowCards();
  popupResourceRush->UpdateUIs();
  // The end of a countdown runs the whole refresh again, which refills and sets a new countdown
  // wherever tickets are still short.
  for (const auto& [card, ticket] : {std::pair{goldRushCardUI, CurrencyType::GoldRushTicket},
                                     {soulRushCardUI, CurrencyType::SoulRushTicket},
                                     {towerCardUI, CurrencyType::TowerTicket},
                                     {pvpCardUI, CurrencyType::PvpTicket}})
    if (TicketsOf(ticket) < 1) card->SetTextCountdown(DailyTickets::NextRefill(), [this] { UpdateUIs(); });
}

/// Another day may have begun meanwhile.
void UIGameModeManager::OnPause(bool isAway) {
  if (!isAway) UpdateUIs();
}

void UIGameModeManager::OnUpdateCurrency(const CurrencyTextMsg& message) {
  // Relies on the order of CurrencyType: a kind of ticket declared outside this range would change
  // without a refresh of the cards.
  if (message.type >= CurrencyType::DefenderTicket && message.type <= CurrencyType::PvpTicket) UpdateUIs();
}

// ---- the ways on

void UIGameModeManager::CheckShowBtn() {
  GameEventManager& events = *GameEventManager::Instance();
  // Takes the request and clears it in one step, so the next start of the tab doesn't open the
  // same mode again.
  if (!std::exchange(events.openGameModeTab, false)) return;
  // The number is checked before it is cast: 0 and 1 open a rush, other values open nothing.
  if (events.targetGameMode == BattleMode::FarmResources && events.targetMapType >= 0 && events.targetMapType <= 1)
    ResourceRushClick(FarmResourceType(events.targetMapType));
  if (events.targetGameMode == BattleMode::Tower) TowerClick();
  // Passes the same lock check as a tap, so a locked mode ends in the notice.
  if (events.targetGameMode == BattleMode::Defender) DefenderClick();
}

void UIGameModeManager::ResourceRushClick(FarmResourceType type) { popupResourceRush->Show(type); }

void UIGameModeManager::DefenderClick() {
  if (ServiceContainer::instance->IsFeatureUnlock(defence)) return void(HomeUI::OpenOver(SceneName::UIDEFENDER));
  // The notice names one more than the configured value: 4 is shown as 5.
  HomeUI::Inform("HUB_DEFENCE_LOCKED", "OK", {RemoteConfigData().levelRpgUnlockTowerDefender + 1});
}

void UIGameModeManager::TowerClick() { HomeUI::OpenOver(SceneName::UITower); }

void UIGameModeManager::CheckTut() {
  // Only step 1 shows the hand. The tap moves the step to 2, so a hand that was never tapped comes
  // back at the next start.
  if (PlayerPrefsData::GetFtueStep(defence) != 1) return;
  auto tapped = [] {
    PlayerPrefsData::SetFtueStep(defence, 2);
    CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_49);
  };
  TutorialCanvas::ShowHand(defenseCardUI->Button(), {0, 0}, {this, tapped});
}

}  // namespace Varnholt
