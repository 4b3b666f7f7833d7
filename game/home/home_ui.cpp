/*
 * Runs the home screen's tabs, its panels and the scenes that take a panel's place. OnStart gives
 * a tab two listeners: one marks it in chosenBtnAnimator, the other opens its panel through
 * ShowPanel or, for game mode, its scene. _currentPanel keeps the last panel even while that is
 * hidden, so BackFromBattleLog and BackFromBattlePass can bring it back. isShowingGameMode and
 * isShowingBase are set before the scene has loaded and cleared as soon as it is left, so loading
 * code has to look at them again after each wait. OnStart must fill buttonAnimators before it
 * opens the first tab.
 */
#include "game/home/home_ui.h"

#include "engine/base/log.h"
#include "engine/graphics/outline_renderer.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/results/late_pay.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/game_helper.h"
#include "game/core/widgets/buttons/button_animator_controller.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/battle_fee.h"
#include "game/economy/daily_tickets.h"
#include "game/gear/blacksmith/popup_blacksmith.h"
#include "game/home/bag/bag_ui.h"
#include "game/home/battle_panel.h"
#include "game/home/notices/gift_code_popup.h"
#include "game/home/notices/notice_board_popup.h"
#include "game/home/offers/home_popup_showing_manager.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/progression/adventure/ui_adventure_log_manager.h"
#include "game/progression/sign_in/tab_quest_and_daily_reward.h"
#include "game/pve/defence/ui_popup_defender_mode.h"
#include "game/pvp/match_making_panel.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

bool IsOpen(std::string_view feature) { return ServiceContainer::instance->IsFeatureUnlock(feature); }
const Qov::RemoteConfigData& Remote() { return Qov::RemoteConfigSDK::Values(); }

void ShowLock(ButtonAnimatorController& tab, bool isOpen) { isOpen ? tab.EnableButton() : tab.LockButton(); }

// Goes through the button itself, so a jump from another screen takes the same path as a tap; a
// button that isn't interactable swallows it.
void InvokeIfInteractable(const ButtonAnimatorController& tab) {
  if (tab.Button().IsInteractable()) tab.Button().Click();
}

void CheckPopups() {
  if (HomePopupShowingManager::instance) HomePopupShowingManager::instance->CheckAndShowHomePopup();
}

// Any type other than Gem, Wood or Soul gets the coin entry. The result refers to one of the
// arguments, so these must outlive the call; the getters below pass members for that reason.
template <class T>
const T& Choose(CurrencyType type, const T& coin, const T& gem, const T& wood, const T& soul) {
  return type == CurrencyType::Gem ? gem : type == CurrencyType::Wood ? wood : type == CurrencyType::Soul ? soul : coin;
}

}  // namespace

// ---- coming and going

void HomeUI::OnEnable() {
  ShowLocks();
  StartRoutine(IEFadeOutIfNeeded());
}

// Asked anew at each OnEnable, so a feature that opened while this screen was off loses its lock
// when the player is back.
void HomeUI::ShowLocks() {
  ShowLock(*shopButton, IsOpen("Shop"));
  ShowLock(*gameModeBtn, IsOpen("GameMode"));
  ShowLock(*relicButton, IsOpen("Relic"));
  battlePanel->ShowTraining(IsOpen("Training"));
}

void HomeUI::OnStart() {
  CheckPopups();
  for (ButtonAnimatorController* button : bottomButtonsContainer->GetAllInChildren<ButtonAnimatorController>()) {
    // Taken before push_back, so it is the position the button is about to get: the first child
    // has 0. OnClickedBottomButton looks the button up again by it.
    const int index = int(buttonAnimators.size());
    buttonAnimators.push_back(button);
    button->AddListener([this, index] { OnClickedBottomButton(index); });
  }
  shopButton->AddListener([this] { OnClickedShopButton(); });
  heroButton->AddListener([this] { OnClickedHeroButton(); });
  battleButton->AddListener([this] { OnClickedBattleButton(); });
  gameModeBtn->AddListener([this] { OnClickedGameModeButton(); });
  relicButton->AddListener([this] { OnClickedRelicButton(); });
  btnProfile->clicked.Add(this, &HomeUI::OnClickedProfileButton);
  EventDispatcher::RegisterListener(EventID::ChangeProfile, this, &HomeUI::ShowAvatar);

  BattleFee::GiveBack();
  SaveChangedProfile();
  LatePay::FetchAll();
  // Not awaited: the codes are settled one after the other while the screen goes on setting itself
  // up.
  GiftCodePopup::PayEarlierCodes();
  UpdateTeamCombatPower(ServiceContainer::instance->heroCollectionDataManagementService->GetTeamPower());
  for (const Ref<Node>& panel : {shopPanel, heroManagementPanel}) {  // so that both set themselves up
    panel->SetActive(true);
    panel->SetActive(false);
  }
  // Opens the battle panel as the first tab. It has to come after the listeners are in place, and
  // after the two panels above are off again.
  battleButton->Invoke();
  GameHelper::ResetTimeScale();
  LoadingFX::Instance()->ToggleLoading(false);
  CheckShowTutInHome();
  DailyTickets::Refill();  // for whoever got no first ones just now
}

void HomeUI::SaveChangedProfile() { QovApp::Instance().SyncChangedData(); }

// ---- panels

void HomeUI::Show(const Ref<Node>& part, bool isShown) {
  if (onUiSetupStart) onUiSetupStart->Raise();
  part->SetActive(isShown);
  if (onUiSetupComplete) onUiSetupComplete->Raise();
}

// The one way to change panels. A scene in the panel's place goes first, then the old panel,
// unless it is the same one; BackFromBattleLog relies on that when it passes _currentPanel itself
// to have it shown again.
void HomeUI::ShowPanel(const Ref<Node>& panel) {
  CloseWhatTookItsPlace(panel);
  if (_currentPanel && _currentPanel != panel) Show(_currentPanel, false);
  _currentPanel = panel;
  ShowCurrencyHeroManager(panel == heroManagementPanel);
  Show(panel, true);
  // Only the battle panel has the background behind the top bar; ShowGameModeScene and ShowBase
  // set it for their scenes.
  bgTopbar->SetEnabled(panel == battlePanel->node);
  SaveChangedProfile();
}

void HomeUI::CloseWhatTookItsPlace(const Ref<Node>& nextPanel) {
  // Both flags are cleared before anything is unloaded. A scene that is still loading finds its
  // flag cleared when it arrives, and ShowInPlaceOfPanel unloads it then.
  const bool wasGameMode = std::exchange(isShowingGameMode, false), wasBase = std::exchange(isShowingBase, false);
  if (wasGameMode) AddressableSceneManager::UnloadScene(SceneName::GameMode);
  if (wasBase) LeaveBase();
  // Tells a tap on a tab from a return by code. With game mode open and its tab still chosen,
  // nobody tapped another one, so the tab of the next panel is chosen here. Had the player tapped
  // the shop, chosenBtnAnimator would be shopButton already and stay. After the base no tab is
  // chosen at all, so a return picks one too.
  const bool wasTabTapped = chosenBtnAnimator && !(wasGameMode && chosenBtnAnimator == gameModeBtn);
  if (!wasTabTapped) ChooseTabOf(nextPanel);
}

void HomeUI::ShowBattlePanel() {
  ToggleTopBotContent(true);
  battleButton->Invoke();
}

void HomeUI::ShowHeroPanel() {
  ToggleTopBotContent(true);
  heroButton->Invoke();
}

void HomeUI::ShowHeroManagementPanel() { ShowPanel(heroManagementPanel); }

void HomeUI::ShowCurrencyHeroManager(bool isShow) {
  soul->SetActive(isShow);
  gem->SetActive(!isShow);
}

int HomeUI::UpdateTeamCombatPower(int power) {
  txtTeamCombatPower->SetText(std::to_string(power));
  return power;
}

void HomeUI::ShowAvatar() {
  const Ref<Sprite> avatar = SpriteDataManager::Instance()->GetAvatarPlayer(QovApp::Instance().AvatarId());
  btnProfile->node->GetInChildren<ImageView>()->SetSprite(avatar);
}

// _currentPanel is hidden but not forgotten, which lets the screen that asked for this give the
// same panel back later.
void HomeUI::HideContent() {
  if (!IsAlive()) return;
  if (_currentPanel) Show(_currentPanel, false);
  ToggleTopBotContent(false);
}

void HomeUI::ToggleTopBotContent(bool isEnable) {
  Show(topBarContent, isEnable);
  // Gains still on their way would otherwise fly towards counters that are hidden.
  if (!isEnable) CurrencyEffectManager::Instance()->HideFlights();
  Show(bottomButtonsContainer, isEnable);
}

void HomeUI::ToggleShopPanel(bool isEnable) { shopPanelCanvas->SetEnabled(isEnable); }

// The parent is switched along with the light, so whatever else hangs under it goes on and off
// too.
void HomeUI::ToggleDirectionalLight(bool isEnable) {
  directionalLight->SetActive(isEnable);
  directionalLight->Parent()->SetActive(isEnable);
}

void HomeUI::ToggleCamRenderHero(bool isEnable) {
  if (selectionOutlineController) selectionOutlineController->node->SetActive(isEnable);
}

void HomeUI::ShowIsland() {
  ToggleDirectionalLight(true);
  shipCamera->SetActive(true);
}

// ShowPanel also closes game mode or the base if one is open, so after this the player stands
// before a panel again.
void HomeUI::BackFromBattleLog() {
  ShowPanel(_currentPanel);
  ToggleTopBotContent(true);
  CheckPopups();
  ToggleDirectionalLight(true);
}

void HomeUI::BackFromBattlePass() {
  ToggleTopBotContent(true);
  battlePanel->ToggleBattlePassButton(true);
  // Without a panel so far, the battle panel steps in. OpenOver comes here as well when its scene
  // could not be had.
  ShowPanel(_currentPanel ? _currentPanel : Ref<Node>(battlePanel->node));
}

void HomeUI::BackFromLeague() { Show(topBarContent, true); }

void HomeUI::CloseGameModePopups() {
  if (auto* menu = Find<UIPopupDefenderMode>()) menu->OnClickCloseButton();
}

// Neither the message box nor the match making panel has to exist: one that was never made can't
// lie over the screen.
bool HomeUI::IsAtHome() const {
  const auto& box = NotificationController::instance;
  return (!box || !box->IsShowingMatchMaking()) && (!matchMakingPanel || !matchMakingPanel->node->IsActive());
}

bool HomeUI::IsFirstTabInFront() const { return IsAtHome() && battlePanel->IsInFront(*block); }

// While the player is asked about a run the block stays on, so DisableBlockClick from elsewhere
// can't lift it early.
void HomeUI::SetStatsBlock(bool isBlocked) { block->SetActive(isBlocked || isAskingAboutRun); }

// ---- the bottom bar

void HomeUI::OnClickedBottomButton(int index) {
  const Ref<ButtonAnimatorController>& button = buttonAnimators[index];
  // A second tap on the chosen tab changes nothing here, and a locked tab is never marked; the
  // message about the lock comes from the tab's own listener.
  if (button == chosenBtnAnimator || !button->HasUnlocked()) return;
  if (chosenBtnAnimator) chosenBtnAnimator->UnClick();
  chosenBtnAnimator = button;
  button->Click();
}

// For the base, which belongs to no tab. The empty chosenBtnAnimator is what makes
// CloseWhatTookItsPlace pick a tab on the way back.
void HomeUI::ChooseNoTab() {
  if (chosenBtnAnimator) chosenBtnAnimator->UnClick();
  chosenBtnAnimator = {};
  arrowsRect->node->SetActive(false);
}

// Any panel without a tab of its own in this list falls to the battle tab. The four tabs must be
// children of bottomButtonsContainer, since their position in buttonAnimators serves as the index.
void HomeUI::ChooseTabOf(const Ref<Node>& panel) {
  const auto& tab = panel == shopPanel             ? shopButton
                    : panel == heroManagementPanel ? heroButton
                    : panel == relicCardPanel      ? relicButton
                                                   : battleButton;
  OnClickedBottomButton(int(std::ranges::find(buttonAnimators, tab) - buttonAnimators.begin()));
}

void HomeUI::OnClickedShopButton() {
  if (!IsOpen("Shop")) return ShowLockedFeature(Remote().levelRpgUnlockShop);
  TutorialCanvas::StopShowHand();
  CoreAnalytic::SafeLogEvent(false, EventName::bc_shop_tab);
  ShowPanel(shopPanel);
  ShowIsland();
}

void HomeUI::OnClickedHeroButton() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_heroes_tab);
  ShowPanel(heroManagementPanel);
}

void HomeUI::OnClickedBattleButton() {
  ShowPanel(battlePanel->node);
  ShowIsland();
  backgroundCanvas->SetEnabled(true);
  ToggleCamRenderHero(true);
}

void HomeUI::OnClickedGameModeButton() {
  if (!IsOpen("GameMode")) return ShowLockedFeature(Remote().levelRpgUnlockGameMode);
  TutorialCanvas::StopShowHand();
  CoreAnalytic::SafeLogEvent(false, EventName::bc_gameMode);
  // The flag is set before loading begins, so a second tap during the load does not start another
  // one.
  if (isShowingGameMode) return;
  if (std::exchange(isShowingBase, false)) LeaveBase();
  // Hidden without clearing _currentPanel, so that the panel can return when game mode is left.
  Show(_currentPanel, false);
  ShowGameModeScene();
}

void HomeUI::OnClickedRelicButton() {
  // Logged ahead of the lock check, so a tap that finds the feature locked counts too, unlike for
  // shop and game mode.
  CoreAnalytic::SafeLogEvent(false, EventName::bc_relic);
  if (!IsOpen("Relic")) return ShowLockedFeature(Remote().levelRpgUnlockRelic);
  TutorialCanvas::StopShowHand();
  ShowPanel(relicCardPanel);
}

void HomeUI::ClickShop() {
  if (!IsOpen("Shop")) {
    // No shop opens now, so the wanted target is dropped instead of waiting for some later visit.
    GameEventManager::Instance()->shopTargetShow = ShopTargetShow::None;
    return ShowLockedFeature(Remote().levelRpgUnlockShop);
  }
  BagUI::CloseIfThere();
  // Brings back the bars and the last panel and leaves any scene in its place, before the shop tab
  // is clicked.
  BackFromBattleLog();
  CloseGameModePopups();
  InvokeIfInteractable(*shopButton);
}

void HomeUI::ClickGameMode() {
  BagUI::CloseIfThere();
  CloseGameModePopups();
  // Has to come before BackFromBattleLog, whose ShowPanel would unload the very scene that was
  // asked for.
  if (isShowingGameMode) return ToggleTopBotContent(true);
  BackFromBattleLog();
  InvokeIfInteractable(*gameModeBtn);
}

void HomeUI::ClickHeroPanel() { InvokeIfInteractable(*heroButton); }

void HomeUI::ShowBase() {
  if (isShowingBase) return;
  if (std::exchange(isShowingGameMode, false)) AddressableSceneManager::UnloadScene(SceneName::GameMode);
  bgTopbar->SetEnabled(true);
  TutorialCanvas::StopShowHand();
  CoreAnalytic::SafeLogEvent(false, EventName::bc_base_tab);
  DailyTickets::Refill();
  // As with game mode, only hidden: _currentPanel still names it for the way back.
  Show(_currentPanel, false);
  ChooseNoTab();
  ShowBaseScene();
}

bool HomeUI::IsBaseOpen() { return IsOpen("Base"); }
void HomeUI::ShowLockedBase() { ShowLockedFeature(Remote().levelRpgUnlockWorldMap); }

// The message counts chapters from 1, so chapter 4 reads as 5.
void HomeUI::ShowLockedFeature(int chapter) { Inform("NOTIF_FEATURE_LOCKED", "OK", {chapter + 1}); }

// The chapter goes into the text as given, with no 1 added as in ShowLockedFeature. In development
// both chapter and feature are left out.
std::string HomeUI::BuildUnlockMessage(int chapterRequired, const std::string& feature, bool isInDevelopment) {
  return isInDevelopment ? Localized("HOME_IN_DEVELOPMENT")
                         : Localized("HOME_UNLOCKS_WITH_CHAPTER", {chapterRequired, feature});
}

void HomeUI::Inform(const char* key, const char* answerKey, std::initializer_list<FormatArgument> args) {
  NotificationController::instance->Initialize()
      .WithTitle(Localized("INFORMATION"), false)
      .SetText(Localized(key, args))
      .WithYesButton(Localized(answerKey), nullptr)
      .Show();
}

void HomeUI::SetArrowsPosition(const Ref<Rectangle>& buttonRect) {
  // An earlier move must end first, or two routines would pull the arrows to different buttons in
  // the same frame.
  _arrowsMoveCoroutine.Stop();
  if (!arrowsRect) return;
  arrowsRect->node->SetActive(true);
  _arrowsMoveCoroutine = StartRoutine(MoveArrows(buttonRect));
}

Routine HomeUI::MoveArrows(Ref<Rectangle> buttonRect) {
  // Followed frame by frame: the bar lays its buttons out anew while the chosen one swells.
  for (float time = 0; time < ARROWS_MOVE_TIME && buttonRect; time += Time::Frame()) {
    arrowsRect->SetAnchoredPosition({buttonRect->AnchoredPosition().x, arrowsRect->AnchoredPosition().y});
    arrowsRect->SetSize(buttonRect->Size());
    co_await NextFrame();
  }
}

// ---- what opens over the home screen

Task<bool> HomeUI::Open(std::string scene) {
  LoadingFX::Instance()->ToggleLoading(true);
  bool isOpen = false;
  try {
    const SceneLoad load = co_await AddressableSceneManager::LoadSceneAsync(scene, SceneMode::Additive, true, true);
    isOpen = !load.HasFailed();
  } catch (const Cancelled&) {
    // Passed on rather than turned into false, so that callers don't bring back the panel as if
    // the scene were missing.
    throw;
  } catch (...) {
    LogError("while " + scene + " opened", std::current_exception());
  }
  LoadingFX::Instance()->ToggleLoading(false);
  co_return isOpen;
}

Task<> HomeUI::OpenOver(std::string scene) {
  // The home screen may itself have gone during the load, hence Exists before Instance.
  if (!co_await Open(scene) && Exists()) Instance()->BackFromBattlePass();
}

/// False when it can't be had, or another tab was faster.
Task<bool> HomeUI::ShowInPlaceOfPanel(const char* scene, bool HomeUI::* isShowing) {
  ShowCurrencyHeroManager(false);
  // Set ahead of the load: from here on, whoever opens something else clears it, and that is how
  // the lines after the wait learn of it.
  this->*isShowing = true;
  const bool isOpen = co_await Open(scene);
  if (!IsAlive()) co_return false;
  // It arrived too late, as the player has moved on, so it goes again at once.
  if (isOpen && !(this->*isShowing)) AddressableSceneManager::UnloadScene(scene);
  // Falls back to the battle panel only if the scene is still wanted. If another tab was opened
  // meanwhile, that one stays.
  if (!isOpen && std::exchange(this->*isShowing, false)) ShowBattlePanel();
  co_return this->*isShowing;
}

Task<> HomeUI::ShowGameModeScene() {
  bgTopbar->SetEnabled(false);
  co_await ShowInPlaceOfPanel(SceneName::GameMode, &HomeUI::isShowingGameMode);
}

Task<> HomeUI::ShowBaseScene() {
  // The land goes only once the base is really there, and stays if the load failed or was
  // overtaken.
  if (co_await ShowInPlaceOfPanel(SceneName::Base, &HomeUI::isShowingBase)) land->SetActive(false);
}

Task<> HomeUI::LeaveBase() {
  co_await AddressableSceneManager::UnloadScene(SceneName::Base);
  // The player may have gone back to the base during the unloading; then the land must stay
  // hidden.
  if (IsAlive() && !isShowingBase) land->SetActive(true);
}

// If the scene can't be had, OpenOver brings the top bar back through BackFromBattlePass;
// otherwise BackFromLeague does.
void HomeUI::ShowLeagueScene() {
  Show(topBarContent, false);
  OpenOver(SceneName::LeagueScene);
}

Task<> HomeUI::ShowMatchMaking() {
  matchMakingPanel = co_await MatchMakingPanel::BringIn(node, matchMakingPanelRef);
  if (matchMakingPanel) matchMakingPanel->ShowStartMatchMaking();
}

void HomeUI::OnClickedProfileButton() {
  TutorialCanvas::StopShowHand();
  CoreAnalytic::SafeLogEvent(false, EventName::bc_profile_home);
  popupProfile->SetActive(true);
}

void HomeUI::ShowPopupSetting() { popupSetting->SetActive(true); }
void HomeUI::ShowBagPanel() { bagPanel->SetActive(true); }
void HomeUI::ShowGiftCodePanel() { giftCodePanel->SetActive(true); }
void HomeUI::ShowBlacksmithPanel() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_merge_home);
  PopupBlacksmith::InstanceSafe()->ShowMergeGear();
}
void HomeUI::OpenQuestAndDailyReward(TabSelected tab) {
  // Set before the scene is asked for, so that the choice is there when the scene comes up.
  TabQuestAndDailyReward::tabShowOnEnable = tab;
  OpenOver(SceneName::QuestAndDailyReward);
}
void HomeUI::OpenAdventureLog(int level) {
  TutorialCanvas::StopShowHand();
  CoreAnalytic::SafeLogEvent(false, EventName::bc_adventure_log);
  // With 0 the static levelToShow is left as it is.
  if (level > 0) UIAdventureLogManager::levelToShow = level;
  Instance()->HideContent();
  OpenOver(SceneName::AdventureLogScene);
}

void HomeUI::OnAFKCollectBtnClick() { OpenOver(SceneName::AFKCollect); }
void HomeUI::OnTrainingHeroBtnClick() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_training_home);
  OpenOver(SceneName::HeroTraining);
}
void HomeUI::OnQuest7DayBtnClick() { OpenOver(SceneName::QuestCarnival); }

// ---- counters

Vec3 HomeUI::GoldPosition() const { return goldTransform->node->Position(); }
Vec3 HomeUI::SoulPosition() const { return soulTransform->node->Position(); }

const Ref<Label>& HomeUI::GetText(CurrencyType type) const {
  return Choose(type, goldText, diamondText, woodText, soulText);
}
const Ref<Rectangle>& HomeUI::GetTrans(CurrencyType type) const {
  return Choose(type, goldTransform, diamondTransform, woodTransform, soulTransform);
}
const Ref<ImageView>& HomeUI::GetsSprite(CurrencyType type) const {
  return Choose(type, goldSprite, diamondSprite, woodSprite, soulSprite);
}

}  // namespace Varnholt
