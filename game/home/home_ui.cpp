#include "game/home/home_ui.h"

#include "engine/graphics/outline_renderer.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_mode.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/game_helper.h"
#include "game/core/widgets/button_animator_controller.h"
#include "game/core/widgets/currency_effect_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/home/battle_panel.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

constexpr float settlingTime = 0.5f;  // seconds until a new home screen opens what was asked for, or lets gains fly
constexpr int mostIcons = 10;
constexpr float iconSize = 30, iconSpread = 250;

bool IsOpen(std::string_view feature) { return ServiceContainer::instance->IsFeatureUnlock(feature); }
const Qov::RemoteConfigData& Remote() { return Qov::RemoteConfigSDK::Values(); }

bool IsShopOpen() { return QovApp::Instance().profile->TouchedRpgIndex().chapter >= Remote().levelRpgUnlockShop; }

void ShowLock(ButtonAnimatorController& tab, bool isOpen) { isOpen ? tab.EnableButton() : tab.LockButton(); }

void OpenOver(const char* scene) {
  LoadingFX::Instance()->ToggleLoading(true);
  AddressableSceneManager::LoadSceneAddictive(scene);
}

template <class T>
const T& Choose(CurrencyType type, const T& coin, const T& gem, const T& wood, const T& soul) {
  return type == CurrencyType::Gem ? gem : type == CurrencyType::Wood ? wood : type == CurrencyType::Soul ? soul : coin;
}

}  // namespace

// ---- coming and going

void HomeUI::OnEnable() {
  ShowLock(*shopButton, IsShopOpen());
  ShowLock(*gameModeBtn, IsOpen("GameMode"));
  ShowLock(*relicButton, IsOpen("Relic"));
  battlePanel->ShowTraining(IsOpen("Training"));
  StartRoutine(IEFadeOutIfNeeded());
}

void HomeUI::OnStart() {
  for (ButtonAnimatorController* button : bottomButtonsContainer->GetAllInChildren<ButtonAnimatorController>()) {
    const int index = int(buttonAnimators.size());
    buttonAnimators.push_back(button);
    button->AddListener([this, index] { OnClickedBottomButton(index); });
  }
  shopButton->AddListener([this] { OnClickedShopButton(); });
  heroButton->AddListener([this] { OnClickedHeroButton(); });
  battleButton->AddListener([this] { OnClickedBattleButton(); });
  gameModeBtn->AddListener([this] { OnClickedGameModeButton(); });
  relicButton->AddListener([this] { OnClickedRelicButton(); });
  btnProfile->clicked.Add(this, [] {
    CoreAnalytic::SafeLogEvent(false, EventName::bc_profile_home);
    NotificationController::instance->ShowToast(Localized("COMING_SOON"));
  });
  EventDispatcher::RegisterListener(EventID::ChangeProfile, this, &HomeUI::ShowAvatar);

  ShowAvatar();
  if (PVEDataManager::Exists() && PVEDataManager::CurrentData().isNewData) ForgetRun();
  SaveChangedProfile();
  UpdateTeamCombatPower(ServiceContainer::instance->heroCollectionDataManagementService->GetTeamPower());
  battleButton->Invoke();
  GameHelper::ResetTimeScale();
  LoadingFX::Instance()->ToggleLoading(false);
  StartRoutine(IEShowCurrencyEffect());
}

Routine HomeUI::IEFadeOutIfNeeded() {
  co_await Seconds(settlingTime);
  GameEventManager& asked = *GameEventManager::Instance();
  const bool isCurtainClosed = std::exchange(asked.isNeedFadeOut, false);
  OpenWhatWasAskedFor();
  if (!isCurtainClosed) co_return LoadingFX::Instance()->ToggleLoading(false);
  co_await Until([] { return !LoadingFX::Instance()->IsLoading(); });
  co_await Seconds(settlingTime);
  TransitionFX::Instance()->EndFade();
}

void HomeUI::OpenWhatWasAskedFor() {
  GameEventManager& asked = *GameEventManager::Instance();
  if (std::exchange(asked.isNeedOpenShopTab, false))
    ClickShop();
  else if (std::exchange(asked.isNeedOpenHeroTab, false))
    heroButton->Invoke();
  else if (asked.openGameModeTab)
    gameModeBtn->Invoke();
}

void HomeUI::SaveChangedProfile() { QovApp::Instance().SyncChangedData(); }

// ---- an interrupted run

bool HomeUI::IsRunUnderWay() {
  const VnUserProfile& profile = *QovApp::Instance().profile;
  return !PVEDataManager::CurrentData().isNewData || profile.currentRpgLevel != profile.rpgLevel ||
         profile.currentRpgRound != 0;
}

void HomeUI::ContinueRun() {
  if (TransitionFX::Instance()->isClosing) return;
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogChapterEnter("pve_resume", "PVE");
  TransitionFX::Instance()->StartFade([] { SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr); });
}

/// The player stands before the newest chapter again.
void HomeUI::ForgetRun() {
  VnUserProfile& profile = *QovApp::Instance().profile;
  if (std::exchange(profile.currentRpgLevel, profile.rpgLevel) != profile.rpgLevel)
    QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Rpg, true);
  profile.UpdateCurrentRpg(0);
  PVEDataManager::Instance()->ResetData();
  PVEDataManager::Instance()->ResetDataStats();
}

void HomeUI::CheckShowProgress(Callback<> onCancelContinue) {
  CoreAnalytic::SafeLogEvent(false, EventName::pve_resume_popup);
  auto confirm = [] {
    CoreAnalytic::SafeLogEvent(false, EventName::pve_resume_popup_confirm);
    ContinueRun();
  };
  auto cancel = [onCancelContinue] {
    CoreAnalytic::SafeLogEvent(false, EventName::pve_resume_popup_cancel);
    ForgetRun();
    onCancelContinue();
    QovApp::Instance().SyncChangedData();
  };
  NotificationController::instance->Initialize()
      .WithTitle(Localized("HINT"), false)
      .SetText(Localized("HOME_CONTINUE_RUN"))
      .WithYesButton(Localized("CONFIRM"), {this, confirm})
      .WithNoButton(Localized("CANCEL"), {this, cancel})
      .WithoutExitButton()
      .Show();
}

// ---- panels

void HomeUI::ShowPanel(const Ref<Node>& panel) {
  if (std::exchange(isShowingGameMode, false)) AddressableSceneManager::UnloadScene(SceneName::GameMode);
  if (_currentPanel && _currentPanel != panel) _currentPanel->SetActive(false);
  _currentPanel = panel;
  ShowCurrencyHeroManager(panel == heroManagementPanel);
  panel->SetActive(true);
  bgTopbar->SetEnabled(panel == battlePanel->node);
  SaveChangedProfile();
}

void HomeUI::ShowBattlePanel() {
  ToggleTopBotContent(true);
  battleButton->Invoke();
}

void HomeUI::ShowCurrencyHeroManager(bool isShow) {
  soul->SetActive(isShow);
  gem->SetActive(!isShow);
}

int HomeUI::UpdateTeamCombatPower(int power) {
  txtTeamCombatPower->SetText(std::to_string(power));
  return power;
}

void HomeUI::ShowAvatar() {
  const Ref<Sprite> avatar = SpriteDataManager::Instance()->GetAvatarPlayer(QovApp::Instance().profile->avatarId);
  btnProfile->node->GetInChildren<ImageView>()->SetSprite(avatar);
}

void HomeUI::HideContent() {
  if (!IsAlive()) return;
  if (_currentPanel) _currentPanel->SetActive(false);
  ToggleTopBotContent(false);
}

void HomeUI::ToggleTopBotContent(bool isEnable) {
  topBarContent->SetActive(isEnable);
  bottomButtonsContainer->SetActive(isEnable);
}

void HomeUI::ToggleShopPanel(bool isEnable) {
  if (auto* canvas = shopPanel->Get<Canvas>()) canvas->SetEnabled(isEnable);
}

void HomeUI::BackFromBattleLog() {
  ShowPanel(_currentPanel);
  ToggleTopBotContent(true);
}

void HomeUI::BackFromBattlePass() {
  battlePanel->ToggleBattlePassButton(true);
  BackFromBattleLog();
}

// ---- the bottom bar

void HomeUI::OnClickedBottomButton(int index) {
  const Ref<ButtonAnimatorController>& button = buttonAnimators[index];
  if (button == chosenBtnAnimator || !button->HasUnlocked()) return;
  if (chosenBtnAnimator) chosenBtnAnimator->UnClick();
  chosenBtnAnimator = button;
  button->Click();
}

void HomeUI::OnClickedShopButton() {
  if (!IsShopOpen()) return ShowLockedFeature(Remote().levelRpgUnlockShop);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_shop_tab);
  ShowPanel(shopPanel);
}

void HomeUI::OnClickedHeroButton() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_heroes_tab);
  ShowPanel(heroManagementPanel);
}

void HomeUI::OnClickedBattleButton() { ShowPanel(battlePanel->node); }

void HomeUI::OnClickedGameModeButton() {
  if (!IsOpen("GameMode")) return ShowLockedFeature(Remote().levelRpgUnlockGameMode);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_gameMode);
  if (isShowingGameMode) return;
  _currentPanel->SetActive(false);
  ShowGameModeScene();
}

void HomeUI::OnClickedRelicButton() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_relic);
  if (!IsOpen("Relic")) return ShowLockedFeature(Remote().levelRpgUnlockRelic);
  ShowPanel(relicCardPanel);
}

void HomeUI::ClickShop() {
  BackFromBattleLog();
  shopButton->Invoke();
}

void HomeUI::ShowLockedFeature(int chapter) { Inform("NOTIF_FEATURE_LOCKED", "OK", {chapter + 1}); }

void HomeUI::Inform(const char* key, const char* answerKey, std::initializer_list<FormatArgument> args) {
  NotificationController::instance->Initialize()
      .WithTitle(Localized("INFORMATION"), false)
      .SetText(Localized(key, args))
      .WithYesButton(Localized(answerKey), nullptr)
      .Show();
}

void HomeUI::SetArrowsPosition(const Ref<Rectangle>& buttonRect) {
  _arrowsMoveCoroutine.Stop();
  if (arrowsRect) _arrowsMoveCoroutine = StartRoutine(MoveArrows(buttonRect));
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

Task<> HomeUI::ShowGameModeScene() {
  bgTopbar->SetEnabled(false);
  ShowCurrencyHeroManager(false);
  LoadingFX::Instance()->ToggleLoading(true);
  isShowingGameMode = true;
  co_await AddressableSceneManager::LoadSceneAsync(SceneName::GameMode, SceneMode::Additive, true, true);
  LoadingFX::Instance()->ToggleLoading(false);
}

void HomeUI::ShowPopupSetting() { popupSetting->SetActive(true); }
void HomeUI::OpenQuestAndDailyReward() { OpenOver(SceneName::QuestAndDailyReward); }
void HomeUI::OnAFKCollectBtnClick() { OpenOver(SceneName::AFKCollect); }
void HomeUI::OnTrainingHeroBtnClick() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_training_home);
  OpenOver(SceneName::HeroTraining);
}
void HomeUI::OnQuest7DayBtnClick() { OpenOver(SceneName::QuestCarnival); }

// ---- gains

const Ref<Label>& HomeUI::GetText(CurrencyType type) const {
  return Choose(type, goldText, diamondText, woodText, soulText);
}
const Ref<Rectangle>& HomeUI::GetTrans(CurrencyType type) const {
  return Choose(type, goldTransform, diamondTransform, woodTransform, soulTransform);
}
const Ref<ImageView>& HomeUI::GetsSprite(CurrencyType type) const {
  return Choose(type, goldSprite, diamondSprite, woodSprite, soulSprite);
}

Routine HomeUI::IEShowCurrencyEffect() {
  co_await Until([] { return !GameEventManager::Instance()->isNeedFadeOut; });
  co_await Until([] { return CurrencyManager::Instance()->isInitialized; });
  std::vector<GameResource> won = CacheGameConfigs::Get().listBattleResource;
  std::erase_if(won, [](const GameResource& one) {
    return one.amount < 1 || one.id < int(CurrencyType::Coin) || one.id > int(CurrencyType::Soul);
  });
  if (won.empty()) co_return;
  for (const GameResource& one : won) {
    const auto type = CurrencyType(one.id);
    GetText(type)->SetText(std::to_string(CurrencyManager::Instance()->GetCurrencyAmount(type) - one.amount));
  }
  co_await Seconds(settlingTime);
  for (const GameResource& one : won) ShowEffCurrency(one);
  CacheGameConfigs::Get().listBattleResource.clear();
}

void HomeUI::ShowEffCurrency(const GameResource& won) {
  const auto type = CurrencyType(won.id);
  const int wallet = CurrencyManager::Instance()->GetCurrencyAmount(type);
  auto landed = [this, type, wallet] {
    EventDispatcher::PostEvent(EventID::UpdateCurrencyText, this, CurrencyTextMsg{type, wallet});
  };
  CurrencyEffectManager::Instance()->AddCurrencyEffCoinTextMesh(
      battlePanel->GainsPosition(), GetTrans(type)->node->Position(), wallet - won.amount, won.amount,
      std::min(won.amount, mostIcons), GetsSprite(type)->GetSprite(), iconSize, iconSpread, GetText(type),
      {this, landed});
}

}  // namespace Varnholt
