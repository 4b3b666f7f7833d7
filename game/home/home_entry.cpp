/// What happens when the player comes home: the curtain opens, gains fly to their counters, a run that was broken off
/// is asked about, and what has just opened is presented. Each waits for the one before.
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/named_gains.h"
#include "game/battle/battle_mode.h"
#include "game/battle/results/battle_settlement.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/buttons/button_animator_controller.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_claim.h"
#include "game/hero_management/battle_slot_ui.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/home/battle_panel.h"
#include "game/home/feature_showcase.h"
#include "game/home/home_ui.h"
#include "game/home/offers/home_popup_showing_manager.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/progression/adventure/adventure_log_manager.h"
#include "game/progression/adventure/ui_adventure_log_manager.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

constexpr float settlingTime = 0.5f;  // seconds until a new home screen opens what was asked for, or lets gains fly
constexpr int mostIcons = 10;
constexpr float iconSize = 30, iconSpread = 250;

// Without a TransitionFX there is no curtain, which counts as open.
bool IsCurtainClosed() { return TransitionFX::Exists() && TransitionFX::Instance()->isClosing; }

/// Once for each player, however often the feature is about to be presented.
void GrantFirstTickets(const std::string& feature, std::initializer_list<std::pair<CurrencyType, int>> tickets) {
  QovApp& app = QovApp::Instance();
  const std::string mark = "firstTickets" + feature;
  if (app.GetBool(mark, false)) return;
  // The mark is set before the tickets are paid, so a repeated call returns above and can't pay
  // twice.
  app.SetBool(mark, true, true);
  const Qov::GainFor first(mark);
  for (const auto& [type, amount] : tickets) CurrencyManager::Instance()->AddCurrency(type, amount, "", "", false);
}

/// By currency: a battle may name one of them several times.
std::vector<GameResource> GainsThatFly() {
  std::vector<GameResource> gains;
  for (const GameResource& won : CacheGameConfigs::Get().listBattleResource) {
    if (won.itemCategory != ItemCategory::Currency || won.amount < 1) continue;  // heroes have the same numbers
    // This relies on the order of the enum: a currency numbered outside Coin to Soul doesn't fly.
    if (won.id < int(CurrencyType::Coin) || won.id > int(CurrencyType::Soul)) continue;
    // Entries of 30 and 20 coins become one of 50, so each currency gets a single flight and a
    // single landing.
    auto known = std::ranges::find(gains, won.id, &GameResource::id);
    known == gains.end() ? void(gains.push_back(won)) : void(known->amount += won.amount);
  }
  return gains;
}

/// What the counter begins with. Some of the gain may have been spent already.
int HeldBefore(const GameResource& gain) {
  // With 500 held after winning 120, the counter begins at 380. If only 100 are left, the
  // difference would be negative, and it begins at 0.
  return std::max(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType(gain.id)) - gain.amount, 0);
}

}  // namespace

// ---- the curtain

Routine HomeUI::IEFadeOutIfNeeded() {
  co_await Seconds(settlingTime);
  // Taking the flag down also releases IEShowCurrencyEffect, which waits for that before it looks
  // at the gains.
  const bool isCurtainMine = std::exchange(GameEventManager::Instance()->isNeedFadeOut, false);
  if (!isCurtainMine) LoadingFX::Instance()->ToggleLoading(false);
  OpenWhatWasAskedFor();  // which may take a while, and then keeps fingers away
  if (!isCurtainMine) co_return;
  // What was opened above may have begun loading; the curtain stays closed until that is over.
  co_await Until([] { return !LoadingFX::Instance()->IsLoading(); });
  co_await Seconds(settlingTime);
  LoadingFX::Instance()->ToggleLoading(false);
  TransitionFX::Instance()->EndFade();
}

// At most one request is served in a call: the shop before the heroes, and these before the game
// modes. A hero request that loses to the shop keeps its flag for the next call. The game mode
// request is only read here, not taken back.
void HomeUI::OpenWhatWasAskedFor() {
  GameEventManager& asked = *GameEventManager::Instance();
  if (std::exchange(asked.isNeedOpenShopTab, false))
    ClickShop();
  else if (std::exchange(asked.isNeedOpenHeroTab, false))
    ClickHeroPanel();
  else if (asked.openGameModeTab)
    ClickGameMode();
}

// ---- what there is to present

void HomeUI::CheckShowTutInHome() {
  // The two functions run at different times. prepare is called at once, to lock or set up what
  // the showcase will reveal, while show is kept as a callback until the gains have landed and the
  // question about the old run is settled.
  struct Introduction {
    const char* feature;
    void (HomeUI::*show)();
    void (*prepare)(HomeUI& home);
  };
  // The first one whose chapter the player has just reached decides.
  static constexpr Introduction introductions[] = {
      {"HeroManagement", &HomeUI::ShowHeroFeature, [](HomeUI& home) { home.heroButton->LockButton(); }},
      {"Relic", &HomeUI::ShowRelicFeature, [](HomeUI& home) { home.relicButton->LockButton(); }},
      {"BattlePass", &HomeUI::ShowBattlePassFeature, [](HomeUI& home) { home.battlePanel->HideBattlePassButton(); }},
      {"Shop", &HomeUI::ShowShopFeature, [](HomeUI& home) { home.shopButton->LockButton(); }},
      {"Training", &HomeUI::ShowTrainingFeature, [](HomeUI& home) { home.battlePanel->ShowTraining(true); }},
      {"NewTeamSlot", &HomeUI::ShowNewTeamSlotFeature, [](HomeUI&) {}},
      {"GameMode", &HomeUI::ShowEventFeature,
       [](HomeUI& home) {
         home.gameModeBtn->LockButton();
         const Qov::RemoteConfigData& remote = Qov::RemoteConfigSDK::Values();
         GrantFirstTickets("GameMode", {{CurrencyType::GoldRushTicket, remote.numFirstGoldRushTicket},
                                        {CurrencyType::SoulRushTicket, remote.numFirstSoulRushTicket},
                                        {CurrencyType::TowerTicket, remote.numDailyBossModeTicket}});
       }},
      {"TowerDefender", &HomeUI::ShowDefenseFeature,
       [](HomeUI&) {
         GrantFirstTickets("TowerDefender",
                           {{CurrencyType::TowerTicket, Qov::RemoteConfigSDK::Values().numFirstBossModeTicket}});
         GrantFirstTickets("CrystalDefence", {{CurrencyType::DefenderTicket, 1}});  // came later: has its own mark
       }},
  };
  // The order of the table is the priority. Only the first match counts: if that feature has been
  // presented before, nothing is new, and later entries aren't tried.
  const auto reached = std::ranges::find_if(introductions, [](const Introduction& one) {
    return ServiceContainer::instance->IsFeatureEnoughLevelUnlock(one.feature);
  });
  // Step 0 means not yet presented; ShowTrainingFeature, for one, stores 1 as it begins.
  const bool isNew = reached != std::end(introductions) && PlayerPrefsData::GetFtueStep(reached->feature) == 0;
  Callback<> showcase;
  if (isNew) {
    reached->prepare(*this);
    showcase = {this, reached->show};
  }
  // Kept in a member because it is needed later: CheckShowProgress branches on it once the gains
  // are done, and AskAboutRun repeats its question for as long as it is true.
  isAskingAboutRun = PVEDataManager::CurrentData().IsUnderWay();
  SetStatsBlock(isNew);
  showTutStatus = isNew ? ShowTutorialStatus::Show : ShowTutorialStatus::NotShow;
  // An empty showcase goes the same way when nothing is new, since the old run has to be dealt
  // with in either case.
  StartRoutine(IEShowCurrencyEffect({this, [this, showcase] { CheckShowProgress(showcase); }}));
}

// ---- gains

Routine HomeUI::IEShowCurrencyEffect(Callback<> onDone) {
  co_await Until([] { return !GameEventManager::Instance()->isNeedFadeOut; });
  co_await Until([] { return CurrencyManager::Instance()->isInitialized; });
  const std::vector<GameResource> gains = GainsThatFly();
  // The balance includes the gains already, so the counters are put back while the curtain may
  // still hide them. Otherwise the final amount would show before the icons fly.
  for (const GameResource& gain : gains) GetText(CurrencyType(gain.id))->SetText(std::to_string(HeldBefore(gain)));
  co_await While(IsCurtainClosed);
  // Without a flight nothing would land and call onDone, so this path calls it itself, once the
  // transition is over.
  if (gains.empty()) {
    co_await While([] { return TransitionFX::Exists() && TransitionFX::Instance()->isShowing; });
    co_return onDone();
  }
  co_await Seconds(settlingTime);
  // Landings are compared with flights, so both counts have to start from zero together.
  _countShowEff = _totalShowed = 0;
  co_await EndOfFrame();
  for (const GameResource& gain : gains) ShowEffCurrency(gain, onDone);
  if (!topBarContent->IsActive()) CurrencyEffectManager::Instance()->HideFlights();  // the player has gone on
  // The list is emptied only after it has been read and the flights have begun. If it were kept,
  // the same gains would fly again on the next visit.
  CacheGameConfigs::Get().listBattleResource.clear();
}

void HomeUI::ShowEffCurrency(const GameResource& gain, Callback<> onDone) {
  const auto type = CurrencyType(gain.id);
  const int before = HeldBefore(gain), now = CurrencyManager::Instance()->GetCurrencyAmount(type);
  ++_countShowEff;
  auto landed = [this, type, onDone] {
    // Read again on landing, because the balance may have changed during the flight.
    const int held = CurrencyManager::Instance()->GetCurrencyAmount(type);
    EventDispatcher::PostEvent(EventID::UpdateCurrencyText, this, CurrencyTextMsg{type, held});
    // The flights may end in any order; the landing that brings the count level with the number
    // started calls onDone, with three gains the third. This needs all flights to be counted
    // before the first one lands.
    if (++_totalShowed == _countShowEff) onDone();
  };
  // The amount passed is now - before, not the gain: of 120 won with 100 left, before is 0 and the
  // counter rises by 100. A gain below ten gets one icon per unit, a larger one gets ten.
  CurrencyEffectManager::Instance()->AddCurrencyEffCoinTextMesh(
      battlePanel->GainsPosition(), GetTrans(type)->node->Position(), before, now - before,
      std::min(gain.amount, mostIcons), GetsSprite(type)->GetSprite(), iconSize, iconSpread, GetText(type),
      {this, landed});
}

// ---- a run that was broken off

void HomeUI::CheckShowProgress(Callback<> onCancelContinue) {
  // With no run to ask about, the way is the same as after a refusal.
  if (!isAskingAboutRun) return BeginNewRun(onCancelContinue);
  CoreAnalytic::SafeLogEvent(false, EventName::pve_resume_popup);
  // The task isn't awaited: it goes on by itself over the next frames and owns the showcase from
  // here.
  AskAboutRun(std::move(onCancelContinue));
}

/// Asks again when the battle could not be entered.
Task<> HomeUI::AskAboutRun(Callback<> onCancelContinue) {
  const Callback<> confirm{this, &HomeUI::ContinueRun};
  const Callback<> cancel{this, [this, onCancelContinue] {
                            // This ends the loop below; otherwise the question would come back as
                            // soon as the box has closed.
                            isAskingAboutRun = false;
                            SetStatsBlock(bool(onCancelContinue));  // until the showcase has been tapped
                            CoreAnalytic::SafeLogEvent(false, EventName::pve_resume_popup_cancel);
                            BeginNewRun(onCancelContinue);
                          }};
  // A reference to the static pointer, not a copy, so the loop also notices a box that appears
  // later.
  const auto& box = NotificationController::instance;
  // Looks once a frame whether the box is free and the curtain open, and only then shows the
  // question. It therefore waits behind another message instead of replacing it. The loop ends
  // when the player declines or this screen is gone.
  for (; IsAlive() && isAskingAboutRun; co_await NextFrame())
    if (box && !box->IsShowing() && !IsCurtainClosed())
      box->Initialize()
          .WithTitle(Localized("HINT"), false)
          .SetText(Localized("HOME_CONTINUE_RUN"))
          .WithYesButton(Localized("CONFIRM"), confirm)
          .WithNoButton(Localized("CANCEL"), cancel)
          .WithoutExitButton()
          .Show();
}

// isAskingAboutRun stays true here. If the battle doesn't load and this screen lives on, the loop
// in AskAboutRun finds it set and asks again.
void HomeUI::ContinueRun() {
  CoreAnalytic::SafeLogEvent(false, EventName::pve_resume_popup_confirm);
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogChapterEnter("pve_resume", "PVE");
  TransitionFX::Instance()->StartFade([] { SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr); });
}

/// A squad that is left lying has lost.
void HomeUI::BeginNewRun(const Callback<>& showcase) {
  std::vector<GameResource> paid;
  // The settlement has to come before the resets below, which clear the data of the run.
  if (PVEDataManager::CurrentData().hasFallen) paid = BattleSettlement::GiveUpRun();
  QovApp::Instance().profile->UpdateCurrentRpg(0);
  if (PVEDataManager::Exists()) {
    PVEDataManager::Instance()->ResetData();
    PVEDataManager::Instance()->ResetDataStats();
  }
  // One sync after the settlement and the resets, so that it covers both.
  QovApp::Instance().SyncChangedData();
  // If the lost run still paid something, the showcase is handed on to follow the display of the
  // rewards, instead of starting on top of it.
  paid.empty() ? showcase() : ShowClaimed(paid, nullptr, showcase);
}

// ---- showcases

FeatureShowcase HomeUI::ShowcaseOf(const char* feature, const ButtonAnimatorController& tab, float scale,
                                   const Ref<Node>& glow) {
  // The glow is captured by value, as the callback runs after this method has returned. It may be
  // null, as it is for the shop.
  auto popped = [glow] {
    if (glow) glow->SetActive(true);
  };
  // The tap has to lift the block on clicks that was set for the showcase. A caller that replaces
  // onTap must call this one or DisableBlockClick itself, or the screen stays blocked.
  auto tapped = [this, glow] {
    DisableBlockClick();
    if (glow) glow->SetActive(false);
  };
  // These are defaults: callers add events and may replace the icon, the button or the callbacks
  // before they call Show.
  return {.feature = feature,
          .icon = tab.Icon().GetSprite()->key,
          .scale = scale,
          .button = &tab.Button(),
          .onPop = {this, popped},
          .onTap = {this, tapped}};
}

// The counterpart of LockButton in CheckShowTutInHome: the tab was locked there and opens when the
// icon arrives.
static Callback<> Unlock(const Ref<ButtonAnimatorController>& tab) {
  return {tab.Get(), &ButtonAnimatorController::EnableButton};
}

void HomeUI::ShowHeroFeature() {
  FeatureShowcase showcase = ShowcaseOf("HeroManagement", *heroButton, 2, heroGlowVfx);
  showcase.startEvents = {EventName::FTUE_Step_15};
  showcase.popEvents = {EventName::FTUE_Step_16};
  showcase.onArrival = Unlock(heroButton);
  // The capture copies the default onTap before the assignment replaces it, so the new callback
  // can still call the old one.
  showcase.onTap = {this, [this, free = showcase.onTap] {
                      free();
                      // The tab leads on as it opens. It is open already when the player came home to it.
                      TutorialCanvas::SetRayCastBlock(true);
                      if (heroManagementPanel->IsActive()) HeroManagementUI::instance->BeginGuidance();
                      QovApp::Instance().SyncChangedData();
                    }};
  showcase.Show();
}

void HomeUI::ShowRelicFeature() {
  FeatureShowcase showcase = ShowcaseOf("Relic", *relicButton, 3, relicGlowVfx);
  showcase.startEvents = {EventName::FTUE_Step_28};
  showcase.tapEvents = {EventName::FTUE_Step_29};
  showcase.onArrival = Unlock(relicButton);
  showcase.Show();
}

void HomeUI::ShowBattlePassFeature() {
  if (!battlePanel->node->IsActive()) ShowBattlePanel();  // its button is there
  battlePanel->ShowBattlePassFeature();
}

void HomeUI::ShowShopFeature() {
  FeatureShowcase showcase = ShowcaseOf("Shop", *shopButton, 2, nullptr);
  showcase.startEvents = {EventName::FTUE_Gacha_3, EventName::FTUE_Step_38};
  showcase.tapEvents = {EventName::FTUE_Step_39};
  showcase.onArrival = Unlock(shopButton);
  // Extends the default tap as ShowHeroFeature does, and leaves word that the shop is to show the
  // gacha.
  showcase.onTap = {this, [free = showcase.onTap] {
                      free();
                      GameEventManager::Instance()->shopTargetShow = ShopTargetShow::Gacha;
                    }};
  showcase.Show();
}

void HomeUI::ShowTrainingFeature() {
  if (!battlePanel->node->IsActive()) ShowBattlePanel();
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Training_1);
  // Stored before the animation begins, so CheckShowTutInHome doesn't find step 0 again if the
  // player leaves halfway.
  PlayerPrefsData::SetFtueStep("Training", 1);
  // This showcase is done on arrival and needs no tap, so the clicks are freed here and the
  // tutorial status is withdrawn before the home popups get their turn.
  auto arrived = [this] {
    DisableBlockClick();
    CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Training_2);
    SetNotShowTut();
    if (HomePopupShowingManager::instance) HomePopupShowingManager::instance->CheckAndShowHomePopup();
  };
  battlePanel->ShowTrainingFeature({this, arrived});
}

void HomeUI::ShowNewTeamSlotFeature() {
  FeatureShowcase showcase = ShowcaseOf("NewTeamSlot", *heroButton, 2.5f, heroGlowVfx);
  showcase.icon = iconNewTeamSlot;
  showcase.startEvents = {EventName::FTUE_Step_41};
  showcase.tapEvents = {EventName::FTUE_Step_42, EventName::FTUE_Step_43};
  showcase.onTap = {this, [this, free = showcase.onTap] {
                      free();
                      if (heroManagementPanel->IsActive()) HeroManagementUI::instance->BeginGuidance();
                    }};
  // An index equals the number of slots before it. If lockedIndex were 2, two heroes would fill
  // the earlier slots, and a third would be free for the new one.
  const bool isAnybodyFree = HeroCollectionManager::Instance()->MyHeroes().size() > BattleSlotUI::lockedIndex;
  // Level 0 stands for no detour: either a hero is free for the slot, or the log names no level
  // with one. The showcase then stays on the hero tab.
  if (const int level = isAnybodyFree ? 0 : AdventureLogManager::LevelWithHero(0)) {
    if (!battlePanel->node->IsActive()) ShowBattlePanel();  // the log's button is there
    showcase.button = battlePanel->AdventureLogButton();
    // The default onPop would light the glow of the hero tab, but the finger is now led to the
    // log's button.
    showcase.onPop = {};
    // Replaces the default tap entirely, so it has to lift the block on clicks itself. There is no
    // glow to hide, as none was lit.
    showcase.onTap = {this, [this, level] {
                        DisableBlockClick();
                        UIAdventureLogManager::levelToShow = level;
                      }};
  }
  showcase.Show();
}

void HomeUI::ShowEventFeature() {
  FeatureShowcase showcase = ShowcaseOf("GameMode", *gameModeBtn, 3, eventGlowVfx);
  showcase.startEvents = {EventName::FTUE_Step_44};
  showcase.tapEvents = {EventName::FTUE_Step_45};
  showcase.onArrival = Unlock(gameModeBtn);
  showcase.Show();
}

void HomeUI::ShowDefenseFeature() {
  // No onArrival here: the preparation for this feature only grants tickets and doesn't lock the
  // game mode button.
  FeatureShowcase showcase = ShowcaseOf("TowerDefender", *gameModeBtn, 2, eventGlowVfx);
  showcase.icon = iconTowerDefender;
  showcase.startEvents = {EventName::FTUE_Step_47};
  showcase.tapEvents = {EventName::FTUE_Step_48};
  showcase.Show();
}

}  // namespace Varnholt
