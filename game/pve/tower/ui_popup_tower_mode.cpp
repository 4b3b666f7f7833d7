/*
 * Fills the tower menu with the current floor's boss, rewards and price, and turns a press of the
 * challenge button into a battle. The price is one ticket or, without a ticket, one of the videos
 * left in the daily profile. Both ways in pay first and then meet in LoadGameScene, which loads
 * the battle only once the screen has faded. The flags isLeaving and isAskingForVideo drop further
 * presses while a fade or a video is under way, so that nothing is paid twice.
 */
#include "game/pve/tower/ui_popup_tower_mode.h"

#include "engine/navigation/nav_agent.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_mode.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/movement/character_movement_by_nav_mesh_controller.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/look/performance_mode_shadow_handler.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/model_view.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/battle_fee.h"
#include "game/economy/currency_manager.h"
#include "game/economy/item_reward_battle.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/pve/pve_data_manager.h"

namespace Varnholt {

using Qov::QovApp;

constexpr const char* tower = "lonely_tower";

static bool HasTicket() { return CurrencyManager::Instance()->HasEnoughCurrency(CurrencyType::TowerTicket, 1); }

int UIPopupTowerMode::NumAd() { return QovApp::Instance().profile->dailyRewardProfile.numBossTowerAd; }
// Writing the profile alone would not be enough: the change must also be marked, or the sync would
// not know of it.
void UIPopupTowerMode::SetNumAd(int count) {
  QovApp::Instance().profile->dailyRewardProfile.numBossTowerAd = count;
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Daily, true);
}

// A round other than 1 is set back in the profile before ShowDataTower asks for the current round.
// ShowDataTower isn't awaited, so the buttons are wired up while the boss may still be loading.
void UIPopupTowerMode::OnStart() {
  QovApp& app = QovApp::Instance();
  if (app.profile->currentTowerBossRound != 1) {
    app.profile->UpdateCurrentTower(1);
    app.MarkProfileChange(Qov::ProfileSyncTag::Rpg, true);
    app.SyncChangedData();
  }
  ShowDataTower();
  LoadDataTicket();
  EventDispatcher::RegisterListener(EventID::UpdateCurrencyText, this, &UIPopupTowerMode::LoadDataTicket);
  btnClose->clicked.Add(this, &UIPopupTowerMode::OnClickCloseButton);
  btnChallenge->clicked.Add(this, &UIPopupTowerMode::Challenge);
}

// ---- who waits there

Task<> UIPopupTowerMode::ShowDataTower() {
  const TowerDataRound round = PVEDataManager::GetCurrentTowerRound();
  txtWave->SetText(Localized("LEARNED_FLOOR", {round.name}));
  for (const GameResource& reward : PVEDataManager::GetCurrentTowerLevel().winRewards)
    Copy(itemReward, parentListRw.Get())->SetData(reward, false, false, true);
  // The menu may be closed while the asset loads, hence the check before view and bossPlace are
  // touched. The round is a copy of its own and outlives the wait.
  Node* model = co_await InSceneAssetManager::Instance()->LoadAssetAsync(round.bossAsset);
  if (IsAlive()) ShowBoss(*model, round.customScale);
}

/// There is no ground for it to lie on.
static void TakeAwayShadow(const Node& shown) {
  // The list is emptied as its shadows are switched off, so the handler has none left that it
  // could switch on again.
  for (auto* painted : shown.GetAllInChildren<PerformanceModeShadowHandler>(true))
    for (const Ref<Node>& shadow : std::exchange(painted->shadows, {})) shadow->SetActive(false);
}

/// It only stands there: no battle is around it.
void UIPopupTowerMode::ShowBoss(Node& model, float scale) {
  Node* shown = view->Put(model, *bossPlace);
  // Multiplies the model's own scale: one that comes at 2 with a customScale of 1.5 is shown at 3.
  shown->SetLocalScale(shown->LocalScale() * scale);
  TakeAwayShadow(*shown);
  boss = shown->Get<BaseMonster>();
  // Without a BaseMonster the boss stays null, and OnFrame has nothing to animate.
  if (!boss) return;
  // Skills, monster, agent and feet are switched off before the node is made active, so that none
  // of them starts to act in the menu.
  if (boss->monsterSkillManager) boss->monsterSkillManager->SetEnabled(false);
  boss->SetEnabled(false);
  if (auto* agent = shown->Get<NavAgent>()) agent->SetEnabled(false);
  if (auto* feet = shown->Get<CharacterMovementByNavMeshController>()) feet->SetEnabled(false);
  shown->SetActive(true);
}

// The disabled monster can't be relied on to animate itself, so the menu asks for the idle pose
// each frame. Until the model has loaded there is no boss to ask.
void UIPopupTowerMode::OnFrame() {
  if (boss && boss->characterVisual) boss->characterVisual->PlayIdleAnimation();
}

// ---- the way in

void UIPopupTowerMode::LoadDataTicket() {
  // A ticket goes before a video. With no ticket and 2 videos left the video button shows; with
  // neither, the ticket price stays, in the colour for what can't be paid.
  const bool isForVideo = !HasTicket() && NumAd() > 0;
  adsChallenge->SetActive(isForVideo);
  txtChallenge->node->SetActive(!isForVideo);
  ticketChallenge->SetActive(!isForVideo);
  txtTicket->SetColor(SpriteDataManager::PriceColor(HasTicket()));
}

void UIPopupTowerMode::Challenge() {
  if (isLeaving || isAskingForVideo) return;
  CoreAnalytic::SafeLogEvent(false, EventName::bc_crystal_defense_challenge);
  if (HasTicket()) {
    // When the payment fails the menu simply stays open, and no flag has been set that would block
    // another try.
    if (BattleFee::Pay(CurrencyType::TowerTicket, 1, "game_event", tower)) LoadGameScene("ticket");
  } else if (NumAd() < 1) {
    NotEnoughTicket();
  } else {
    // Set before the request, since OnVideoEnd ignores an answer that finds the flag down, even
    // one that comes at once.
    isAskingForVideo = true;
    AdsManager::Instance()->ShowRewardAds(VideoReward::None, {this, &UIPopupTowerMode::OnVideoEnd}, tower);
  }
}

void UIPopupTowerMode::OnVideoEnd(bool isWatched) {
  // The flag falls whether or not the video was watched to its end, so the button works again
  // after a broken-off one. A second answer to the same request finds it down and takes nothing
  // more from the count.
  if (!std::exchange(isAskingForVideo, false) || !isWatched) return;
  BattleFee::PayWithVideo(CurrencyType::TowerTicket);
  SetNumAd(NumAd() - 1);
  LoadDataTicket();
  LoadGameScene("ads");
}

/// A new day may have brought its own since.
void UIPopupTowerMode::GiveVideoBack() {
  // With a daily limit of 3, a count of 1 becomes 2 and a count of 3 stays 3. The outer max keeps
  // a count already above the limit: 5 stays 5 and isn't cut to 3.
  SetNumAd(std::max(NumAd(), std::min(NumAd() + 1, Qov::RemoteConfigSDK::Values().numDailyBossTowerAd)));
}

void UIPopupTowerMode::LoadGameScene(const char* paramValue) {
  isLeaving = true;
  auto load = [this] {
    isLeaving = false;  // the way back, should the battle not load
    SceneLoaderHelper::LoadBattleScene(BattleMode::Tower, 0, nullptr);
    if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogChapterEnter("event_scene", tower);
  };
  // The battle loads in the callback, while the log entry and the sync below go out without
  // waiting for it.
  TransitionFX::Instance()->StartFade({this, load});
  CoreAnalytic::SafeLogEvent(false, EventName::bc_lonely_tower_start, {{EventParam::type, paramValue}});
  QovApp::Instance().SyncChangedData();
}

void UIPopupTowerMode::NotEnoughTicket() {
  NotificationController::instance->Initialize()
      .WithTitle(Localized("NOTIFICATION"), false)
      .SetText(Localized("TOWER_NO_TICKET"))
      .WithYesButton(Localized("OK"), nullptr)
      .Show();
}

void UIPopupTowerMode::OnClickCloseButton() {
  // Shares the flag with the way into battle: closing does nothing during the fade, and after
  // closing Challenge does nothing.
  if (std::exchange(isLeaving, true)) return;
  AddressableSceneManager::UnloadScene(SceneName::UITower);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_crystal_close);
}

}  // namespace Varnholt
