/*
 * Runs the panel of a lost battle: what it shows, and the ways on from it. OnWake binds the
 * buttons and decides which are offered; OnEnable sets the price and picks the normal or game mode
 * content. Each way on hands its work to Leave, where the fee is checked before a new battle is
 * begun. A raid is the exception in order: it first looks up the opponent, and pays only when the
 * match making reports back.
 */
#include "game/battle/results/lose_function.h"

#include "engine/scenes/scenes.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/battle/global_game_state_manager.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/economy/battle_fee.h"
#include "game/economy/currency_manager.h"
#include "game/economy/stamina_manager.h"
#include "game/home/offers/event_pack_popup_showing_manager.h"
#include "game/pve/defence/ui_popup_defender_mode.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/rushes/farm_mode_manager.h"
#include "game/pvp/match_making_manager.h"
#include "game/pvp/raid_ticket.h"

namespace Varnholt {

using Qov::QovApp;
using Qov::RemoteConfigSDK;

constexpr int firstReplayable = 1;  // chapter: the one before follows a script

// The chapter is read from the standing record; without a player it is 0, which hides the offer of
// an earlier one.
static int ChapterLost() {
  const VnUserProfile* player = BattleController::Standing();
  return player ? player->currentRpgLevel : 0;
}

void LoseFunction::OnWake() {
  if (MatchMakingManager::Exists())
    MatchMakingManager::Instance()->onComplete.Add(this, &LoseFunction::StartRevengeBattle);
  btnTryAgain->clicked.Add(this, &LoseFunction::Replay);
  btnLeveUpHeroes->clicked.Add(this, &LoseFunction::LeveUpHeroes);
  btnEarlier->clicked.Add(this, &LoseFunction::PlayEarlierChapter);
  // Whoever has just reached the battle pass is led home, to be shown it.
  const bool isPassNew = ServiceContainer::instance &&
                         ServiceContainer::instance->IsFeatureEnoughLevelUnlock("BattlePass") &&
                         PlayerPrefsData::GetFtueStep("BattlePass") == 0;
  for (const Ref<Button>& button : {btnTryAgain, btnLeveUpHeroes})
    button->node->SetActive(BattleController::IsMode(BattleMode::Campaign) && !isPassNew);
  // Must follow the loop above, since it reads whether the retry button has just been switched on.
  // After losing chapter 2 the earlier one is offered, after chapter 1 it isn't.
  for (Node* offer : {wonChapters.Get(), btnEarlier->node})
    offer->SetActive(btnTryAgain->node->ActiveSelf() && ChapterLost() > firstReplayable);
}

void LoseFunction::OnEnable() {
  // Showing the panel again must not count the defeat or report it a second time.
  if (std::exchange(hasOpened, true)) return;
  PlayerPrefsData::SetIsLoseBattle(true);
  // Read once and kept, so that EnterChapter charges the same price the buttons show.
  price = RemoteConfigSDK::Values().staminaMinusOnPlay;
  for (const Ref<Label>& text : {txtStamina, txtEarlierStamina}) PriceText::Show(*text, CurrencyType::Stamina, price);
  txtEarlier->SetText(Localized("CHAPTER", {ChapterLost()}));
  const bool isNormal = !IsGameMode();
  contentLoseNormal->SetActive(isNormal);
  contentLoseGameMode->SetActive(!isNormal);
  EventPackPopupShowingManager::isLoseBattle = true;
  Open(EventName::battle_defeat_scene_appear, EventName::defeat_count);
}

// Each mode counts its stages in its own place; whatever is neither tower nor farming is read as
// defence. In the tower there must be a standing player, as the pointer isn't checked.
static int StageLost() {
  if (BattleController::IsMode(BattleMode::Tower)) return BattleController::Standing()->currentTowerBossLevel;
  if (BattleController::IsMode(BattleMode::FarmResources)) return FarmModeManager::Instance()->Level();
  return UIPopupDefenderMode::CurrentStage();
}

Task<> LoseFunction::LoadData() {
  // When AwaitPay yields false, neither the rewards nor the progress bar are started.
  if (!co_await AwaitPay()) co_return;
  StartRoutine(InitRewardUIs(parentListRw));
  StartRoutine(IERunProgressBar());
}

Task<> LoseFunction::LoadDataGameMode() {
  const bool isDefence = BattleController::IsMode(BattleMode::Defender);
  rewardGameMode->SetActive(isDefence);
  txtStage->SetText(NameOfStage(StageLost()));
  // Only defence has rewards to show here; the other game modes show just the name of the stage.
  if (isDefence && co_await AwaitPay()) StartRoutine(InitRewardUIs(parentListRwGameMode));
}

void LoseFunction::PlayTileSound() const {
  if (SoundManager::instance) SoundManager::instance->PlayCurrencyAwarded();
}

// ---- the ways on

void LoseFunction::OnTryAgain(bool completed) {
  // Does nothing until completed is true. A battle has one mode, so at most one of the lines below
  // acts.
  if (!completed) return;
  if (BattleController::IsMode(BattleMode::Campaign)) ReplayPve();
  if (BattleController::IsMode(BattleMode::Pvp)) SeekRevenge();
  if (BattleController::IsMode(BattleMode::Defender)) ReplayDefender();
  if (BattleController::IsMode(BattleMode::Tower)) ReplayTower();
}

static void BeginBattleAnew() {
  // The figures of the lost run are cleared first, or the new battle would add to them.
  PVEDataManager::Instance()->ResetDataStats();
  QovApp::Instance().SyncChangedData();
  // With a global state manager the current scene is loaded anew by name; without one the battle
  // scene is loaded behind a fade.
  if (GlobalGameStateManager::instance) return SceneLoaderHelper::LoadSceneAddictive(ActiveScene()->Name(), true);
  // The mode is copied now, because the function runs later, when the battle controller may no
  // longer be there.
  auto again = [mode = BattleController::instance->battleMode] {
    SceneLoaderHelper::LoadBattleScene(mode, GameEventManager::Instance()->targetMapType, nullptr);
  };
  TransitionFX::Instance()->StartFade({BattleController::instance.Get(), again});
}

void LoseFunction::ReplayPve() { EnterChapter(ChapterLost()); }
// The button is shown only above chapter 1, so losing chapter 3 leads to 2, and the lowest that
// can be reached is 1.
void LoseFunction::PlayEarlierChapter() { EnterChapter(ChapterLost() - 1); }

void LoseFunction::EnterChapter(int chapter) {
  Leave([=, this] {
    StaminaManager& stamina = *StaminaManager::Instance();
    // Too little stamina opens its popup and ends here, before anything is paid or the profile is
    // changed.
    if (!stamina.EnoughStamina(price)) return stamina.ShowStaminaPopup();
    BattleFee::Pay(CurrencyType::Stamina, price, "defeated_scene", "PVE_retry");
    // The profile is set to the start of the chosen chapter before BeginBattleAnew, which sends
    // the changed data and loads the battle.
    QovApp::Instance().profile->UpdateCurrentRpg(chapter, 0);
    EventDispatcher::PostEvent(EventID::PlayPve, this);
    PVEDataManager::Instance()->CacheChapterId = BattleController::instance->chapterId;
    BeginBattleAnew();
  });
}

void LoseFunction::ReplayDefender() {
  ReplayForTicket(CurrencyType::DefenderTicket, "defender_mode", "quick_raid_claim");
}
void LoseFunction::ReplayTower() { ReplayForTicket(CurrencyType::TowerTicket, "game_event", "lonely_tower"); }

// Defence and tower differ only in the ticket and the names it is reported under. One ticket buys
// one battle.
void LoseFunction::ReplayForTicket(CurrencyType ticket, const char* location, const char* event) {
  auto toShop = [this] {
    // The wish for the shop is left in GameEventManager before the home button is clicked, so that
    // it is already there when the way home begins.
    GameEventManager::Instance()->shopTargetShow = ShopTargetShow::Resource;
    GameEventManager::Instance()->isNeedOpenShopTab = true;
    btnHome->Click();
  };
  Leave([=, this] {
    if (!CurrencyManager::Instance()->HasEnoughCurrency(ticket, 1))
      return NotificationController::instance->ShowPopupNotEnoughResources({this, toShop});
    // The battle begins only if the payment went through, even though the balance was checked just
    // above.
    if (BattleFee::Pay(ticket, 1, location, event)) BeginBattleAnew();
  });
}

void LoseFunction::SeekRevenge() {
  Leave([] {
    // Only looks whether there is a ticket. It is paid in StartRevengeBattle, so a search that
    // finds nobody costs nothing.
    if (!RaidTicket::IsThere()) return;
    MatchMakingManager& matches = *MatchMakingManager::Instance();
    // A copy, so the lost match can still be read whatever the new search does to currentResponse.
    // Without a known defender nothing happens.
    const std::optional<MatchMakingResponse> lost = matches.currentResponse;
    if (lost && lost->defender) matches.StartBattleWithUser(std::to_string(lost->defender->id), nullptr, lost->matchId);
  });
}

void LoseFunction::StartRevengeBattle() {
  Leave([] {
    // The ticket may have been spent since the search began; then the battle isn't entered and the
    // figures stay.
    if (!RaidTicket::Pay()) return;
    PVEDataManager::Instance()->ResetDataStats();
    MatchMakingManager::Instance()->EnterBattle();
  });
}

void LoseFunction::LeveUpHeroes() {
  Leave([this] {
    // Set before the click, like the wish for the shop, so that home can open on the heroes.
    GameEventManager::Instance()->isNeedOpenHeroTab = true;
    CoreAnalytic::SafeLogEvent(false, EventName::bc_power_up_click);
    btnHome->Click();
  });
}

}  // namespace Varnholt
