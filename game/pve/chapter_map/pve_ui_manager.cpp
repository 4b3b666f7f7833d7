#include "game/pve/chapter_map/pve_ui_manager.h"

#include "engine/base/log.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_mode.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/battle_fee.h"
#include "game/economy/stamina_manager.h"
#include "game/home/home_ui.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/pve/chapter_map/chart_islands.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

using Qov::QovApp;

constexpr float autoStartDelay = 1.5f;  // seconds after the ship has docked
constexpr float islandReach = 420;      // units from its middle to the farthest of what belongs to it

void PVEUIManager::OnStart() {
  btnClose->clicked.Add(this, &PVEUIManager::OnClickCloseButton);
  btnStart->clicked.Add(this, &PVEUIManager::OnClickStartButton);
  scrollRect->moved.Add(this, [this](Vec2) { ShowWhatIsInSight(); });
  price = Qov::RemoteConfigSDK::Values().staminaMinusOnPlay;
  PriceText::Show(*txtPrice, CurrencyType::Stamina, price);
  ship->SetActive(false);
  startsByItself = std::exchange(GameEventManager::Instance()->hasAutoStartPve, false);
  ShowButtons(!startsByItself);
  if ((coveredCamera = MainCamera())) coveredCamera->SetEnabled(false);
  LoadData();
}

void PVEUIManager::OnDestroy() {
  if (coveredCamera) coveredCamera->SetEnabled(true);
  if (StaminaManager::Exists()) StaminaManager::Instance()->Pause = false;
}

void PVEUIManager::ShowButtons(bool areShown) {
  for (const Ref<Button>& button : {btnStart, btnClose}) button->node->SetActive(areShown);
}

// ---- the sea

void PVEUIManager::LoadData() {
  const std::vector<PVELevel>& chapters = ServiceContainer::instance->campaignData->levelData;
  if (chapters.empty()) return OnClickCloseButton();
  const int won = QovApp::Instance().profile->rpgLevel, count = int(chapters.size());
  Ref<Node> pattern;
  int patternCount = 0;
  for (int i = 0; i < count; ++i) {
    PVEMilestoneUI& stone = GetMilestoneUI(pattern, patternCount);
    stone.node->name = Format("{0}. {1}", {i + 1, chapters[i].ShownName()});
    stone.SetData(*this, i, islands->Of(i), i < won, stone.node->name, i == 0,
                  *obstacleSprites[i % obstacleSprites.size()]);
  }
  PVEMilestoneUI& beyond = GetMilestoneUI(pattern, patternCount);
  beyond.SetEmpty();
  scrollRect->Content()->SetHeight(AreaOf(*beyond.node).AnchoredPosition().y + islandReach);
  Destroy(pattern);

  for (const Ref<PVEMilestoneUI>& stone : _milestones) stone->node->SetChildIndex(0);  // the nearer, the more in front
  background->SetChildIndex(0);
  const int newest = std::clamp(won, 0, count - 1);
  Choose(*_milestones[newest]);
  ScrollMap(*_milestones[newest]->node);
  StartRoutine(IESetUp(_milestones[newest], won <= 0));
}

PVEMilestoneUI& PVEUIManager::GetMilestoneUI(Ref<Node>& pattern, int& patternCount) {
  Node* sea = scrollRect->Content()->node;
  if (!pattern || pattern->Children().empty()) {
    Destroy(pattern);
    pattern = Copy(*patternTemplate, sea);
    ++patternCount;
  }
  Rectangle& slot = AreaOf(*pattern->Children().front());
  const Vec2 place = slot.AnchoredPosition() + Vec2(0, AreaOf(*pattern).Height() * float(patternCount - 1));
  slot.node->SetParent(sea, false);
  slot.SetAnchoredPosition(place);
  return *_milestones.emplace_back(slot.Get<PVEMilestoneUI>());
}

void PVEUIManager::ScrollMap(const Node& island) {
  const float seen = scrollRect->ViewportSize().y, hidden = std::max(scrollRect->ContentSize().y - seen, 1.0f);
  scrollRect->SetNormalizedPosition(
      {0, std::clamp((AreaOf(island).AnchoredPosition().y - seen / 2) / hidden, 0.0f, 1.0f)});
  ShowWhatIsInSight();
}

void PVEUIManager::ShowWhatIsInSight() {
  const float seen = scrollRect->ViewportSize().y;
  const float middle = seen / 2 - scrollRect->Content()->AnchoredPosition().y;
  for (const Ref<PVEMilestoneUI>& stone : _milestones)
    stone->SetInSight(std::abs(AreaOf(*stone->node).AnchoredPosition().y - middle) < seen / 2 + islandReach);
}

Routine PVEUIManager::IESetUp(Ref<PVEMilestoneUI> stone, bool isFirst) {
  co_await NextFrame();  // the screen has its size
  ScrollMap(*stone->node);
  stone->Moor(*ship, isFirst);
  ship->SetActive(true);
  stone->SetRibbon(true);
  if (_isLoading) co_return;  // the curtain closes for the battle
  TransitionFX::Instance()->EndFade({this, [=, this] { StartRoutine(Sail(stone, isFirst)); }});
}

Routine PVEUIManager::Sail(Ref<PVEMilestoneUI> stone, bool isFirst) {
  co_await stone->IEMoveThroughPoints(ship, shipSpeed, isFirst);
  if (startsByItself)
    After("AutoStartBattle", autoStartDelay);
  else
    CheckShowTut();
}

void PVEUIManager::CheckShowTut() {
  QovApp& app = QovApp::Instance();
  int& hint = app.profile->dailyRewardProfile.passTutAdv;
  if (hint != 1) return;
  hint = 2;
  app.MarkProfileChange(Qov::ProfileSyncTag::Daily, true);
  app.SyncChangedData();
  TutorialCanvas::ShowHand(*btnStart, {0, 0}, &TutorialCanvas::HideAll);
}

// ---- choosing

void PVEUIManager::SetMilestoneFocus(PVEMilestoneUI& stone) {
  if (!_shipCompleteMovement || _isLoading) return;
  _milestones[_currentChapter]->SetReadyState(false, false);
  stone.SetReadyState(true, true);
  Choose(stone);
}

void PVEUIManager::Choose(const PVEMilestoneUI& stone) {
  _currentChapter = stone.Chapter();
  txtStage->SetText(Localized("CHAPTER", {_currentChapter + 1}));
  SetupBtnStart(stone);
}

void PVEUIManager::SetupBtnStart(const PVEMilestoneUI& stone) { btnStart->SetInteractable(stone.CanBeStarted()); }

// ---- starting and leaving

void PVEUIManager::OnClickStartButton() {
  if (_isLoading) return;
  if (!StaminaManager::Instance()->EnoughStamina(price))
    return StaminaManager::Instance()->ShowStaminaPopup({this, &PVEUIManager::OnClickCloseButton});
  StartChapter();
}

void PVEUIManager::AutoStartBattle() {
  if (_isLoading) return;
  if (StaminaManager::Instance()->EnoughStamina(price)) StartChapter();
  if (_isLoading) return;
  startsByItself = false;
  ShowButtons(true);
}

void PVEUIManager::StartChapter() {
  _isLoading = true;
  btnStart->SetInteractable(false);
  try {
    QovApp::Instance().profile->UpdateCurrentRpg(_currentChapter, 0);
    CoreAnalytic::SafeLogEvent(false, EventName::bc_pve_scene);
    LoadBattleScene();
    EventDispatcher::PostEvent(EventID::PlayPve, this);
    QovApp::Instance().SyncChangedData();
  } catch (...) {
    LogError("starting a chapter", std::current_exception());
    _isLoading = StaminaManager::Instance()->Pause = false;
    btnStart->SetInteractable(true);
  }
}

void PVEUIManager::LoadBattleScene() {
  StaminaManager::Instance()->Pause = true;
  BattleFee::Pay(CurrencyType::Stamina, price, "pve_scene", "PVE_start");
  btnClose->SetInteractable(false);
  auto load = [this] {
    btnClose->node->SetActive(true);  // the way out, should the battle not load
    btnClose->SetInteractable(true);
    SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr);
  };
  TransitionFX::Instance()->StartFade({this, load});
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogChapterEnter("pve_start", "PVE");
}

void PVEUIManager::OnClickCloseButton() {
  _isLoading = true;  // a second finger could still start a chapter in this frame
  if (HomeUI::Exists()) HomeUI::Instance()->BackFromBattleLog();
  AddressableSceneManager::UnloadScene(SceneName::UIPVE);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_pve_close);
}

}  // namespace Varnholt
