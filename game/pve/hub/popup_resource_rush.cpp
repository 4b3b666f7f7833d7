/*
 * Runs one menu for two rushes, which differ only in a row of constants and member pointers. Show
 * picks the rush, and the other methods reach its ticket, progress and videos through that row. A
 * challenge pays a ticket, fades out and loads the battle; a quick raid pays a ticket and hands
 * out the rewards of a stage already won; a video adds a ticket. Video and icon requests finish
 * later, when the menu may have changed rush, so they remember the one they began with.
 */
#include "game/pve/hub/popup_resource_rush.h"

#include "engine/format/number.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/battle/battle_mode.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/player_day.h"
#include "game/core/widgets/counters/currency_text.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/battle_fee.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/item_reward_battle.h"
#include "game/economy/reward_manager.h"
#include "game/pve/game_mode_data.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/rushes/farm_mode_manager.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

/// What differs between the two.
struct Rush {
  CurrencyType ticket;
  // Member pointers let the same code read and write either rush's fields, as in
  // Profile().*Of(type).stage.
  int VnUserProfile::* stage;
  int PlayerDailyReward::* videos;
  int CacheGameConfigs::* level;
  const char *title, *name, *startEvent, *raidEvent;
};
// The order is fixed by Of, which takes index 0 for coins and 1 for souls.
const Rush rushes[] = {
    {CurrencyType::GoldRushTicket, &VnUserProfile::coinTowerLevel, &PlayerDailyReward::numGoldRushAd,
     &CacheGameConfigs::currentFarmCoinLevel, "LEARNED_GOLD_RUSH", "gold_rush", EventName::bc_gold_rush_start,
     EventName::bc_gold_rush_quick_raid},
    {CurrencyType::SoulRushTicket, &VnUserProfile::soulTowerLevel, &PlayerDailyReward::numSoulRushAd,
     &CacheGameConfigs::currentFarmSoulLevel, "LEARNED_SOUL_RUSH", "soul_rush", EventName::bc_soul_rush_start,
     EventName::bc_soul_rush_quick_raid},
};
const Rush& Of(FarmResourceType type) { return rushes[type == FarmResourceType::Soul]; }

VnUserProfile& Profile() { return *QovApp::Instance().profile; }

const std::vector<GameModeConfigDto>& Rows(FarmResourceType type) {
  const ServiceContainer& services = *ServiceContainer::instance;
  return type == FarmResourceType::Coin ? services.farmCoinData->levelData : services.farmSoulData->levelData;
}

const std::vector<FarmTowerLevelSO>& Levels(FarmResourceType type) {
  // Static because the method returns a reference, which has to stay valid when the rush has no
  // designed levels.
  static const std::vector<FarmTowerLevelSO> none;
  const FarmLevels* levels = PVEDataManager::Instance()->farmTowerData->dictLevels.Find(type);
  return levels ? levels->levels : none;
}

}  // namespace

int PopupResourceRush::CountStages(FarmResourceType type) {
  // With 10 designed levels and 8 rows, 7 stages can be played. The cast to int comes before the
  // subtraction, since an unsigned 0 less 1 would wrap to a huge number.
  return std::max(int(std::min(Levels(type).size(), Rows(type).size())) - 1, 0);
}

int PopupResourceRush::NextStage(FarmResourceType type) {
  // Of 7 stages, 3 won leads to 4, while 7 won stays at 7. Without any stage this gives 0, which
  // callers have to expect.
  return std::min(Profile().*Of(type).stage + 1, CountStages(type));
}

int PopupResourceRush::Tickets(FarmResourceType type) {
  return CurrencyManager::Instance()->GetCurrencyAmount(Of(type).ticket);
}

int PopupResourceRush::VideosLeft(FarmResourceType type) { return Profile().dailyRewardProfile.*Of(type).videos; }

int PopupResourceRush::GetStage() const { return Profile().*Of(_type).stage; }

void PopupResourceRush::OnStart() {
  btnQuickRaid->clicked.Add(this, &PopupResourceRush::QuickRaidClick);
  btnChallenge->clicked.Add(this, &PopupResourceRush::ChallengeClick);
  btnAd->clicked.Add(this, &PopupResourceRush::AdClick);
}

// ---- what it shows

void PopupResourceRush::Show(FarmResourceType type) {
  _type = type;
  isAskingForVideo = false;  // an answer may have got lost
  node->SetActive(true);
  txtTitle->SetText(Localized(Of(type).title));
  imgBackground->SetSprite(type == FarmResourceType::Coin ? goldRushBgSprite : soulRushBgSprite);
  currencyTextTicket->SetEnabled(false);
  currencyTextTicket->type = Of(type).ticket;
  currencyTextTicket->SetEnabled(true);
  const int stage = NextStage(type);
  txtStage->SetText(Localized("STAGE", {stage}));
  // After 3 wins the menu offers stage 4 and a raid of stage 3; before the first win the raid's
  // label stays empty.
  txtQuickRaidStage->SetText(StageOfRaid() > 0 ? Localized("STAGE", {StageOfRaid()}) : "");
  // Stages count from 1 and the list from 0, so stage 0 must not reach the index.
  txtPower->SetText(stage > 0 ? std::to_string(Levels(type)[stage - 1].power) : "");
  ShowRewards(stage);
  ShowTicketIcons();
  UpdateUIs();
}

void PopupResourceRush::ShowRewards(int stage) {
  const std::vector<GameResource> rewards = FarmModeManager::RewardsOf(_type, stage);
  const std::vector<Node*> tiles = listRewardsContent->Children();
  // Tiles are reused between calls. For 2 rewards and 5 tiles the last three are hidden; for 5
  // rewards and 2 tiles three copies are made.
  for (size_t i = 0; i < std::max(rewards.size(), tiles.size()); ++i) {
    Node* tile = i < tiles.size() ? tiles[i] : Copy(itemReward, listRewardsContent.Get())->node;
    tile->SetActive(i < rewards.size());
    if (i < rewards.size()) tile->Get<ItemRewardBattle>()->SetData(rewards[i], false, false, true);
  }
}

Task<> PopupResourceRush::ShowTicketIcons() {
  const FarmResourceType shown = _type;
  for (const Ref<ImageView>& image : imgTickets) {
    Sprite* icon =
        co_await SpriteDataManager::Instance()->GetIconGamResource(ItemCategory::Currency, int(Of(shown).ticket));
    // During the wait the menu may have been destroyed or switched to the other rush, whose icons
    // a late answer would overwrite. That is checked after each wait, before any member is
    // touched.
    if (!IsAlive() || _type != shown) co_return;
    image->SetSprite(icon);
  }
}

void PopupResourceRush::UpdateUIs() {
  const bool hasTicket = Tickets(_type) > 0, isAtEnd = GetStage() >= CountStages(_type);
  const Color color = SpriteDataManager::PriceColor(hasTicket);
  txtQuickRaidTicket->SetColor(color);
  txtChallengeTicket->SetColor(color);
  // The video button takes the challenge button's place only if a stage is left, no ticket is
  // there and a video remains. At the end the challenge button stays, and its click explains that
  // the highest stage is reached.
  const bool isForVideo = !isAtEnd && !hasTicket && VideosLeft(_type) > 0;
  btnChallenge->node->SetActive(!isForVideo);
  btnAd->node->SetActive(isForVideo);
}

// ---- what it does

void PopupResourceRush::ShowNotif(const char* message) {
  NotificationController::instance->Initialize()
      .WithTitle(Localized("NOTIFICATION"), false)
      .SetText(Localized(message))
      .WithYesButton(Localized("OK"), nullptr)
      .Show();
}

bool PopupResourceRush::CheckEnoughTicket(const char* refusal) {
  if (Tickets(_type) > 0) return true;
  ShowNotif(refusal);
  return false;
}

void PopupResourceRush::ChallengeClick() {
  if (isLeaving) return;
  CoreAnalytic::SafeLogEvent(false, Of(_type).startEvent);
  // Both refusals come before the payment, so that no ticket is spent on a battle that can't
  // start.
  if (GetStage() >= CountStages(_type)) return ShowNotif("RUSH_HIGHEST_STAGE");
  if (!CheckEnoughTicket("TICKETS_LACK_FOR_CHALLENGE")) return;
  if (!BattleFee::Pay(Of(_type).ticket, 1, "game_event", Of(_type).name)) return;
  // Blocks all three buttons during the fade, so that a second click can't pay again.
  isLeaving = true;
  btnChallenge->SetInteractable(false);
  TransitionFX::Instance()->StartFade({this, &PopupResourceRush::LoadBattleScene});
}

void PopupResourceRush::LoadBattleScene() {
  isLeaving = false;  // the way back, should the battle not load
  btnChallenge->SetInteractable(true);
  // Set before the scene is loaded, as the battle learns its level from this cache.
  CacheGameConfigs::Get().*Of(_type).level = NextStage(_type);
  SceneLoaderHelper::LoadBattleScene(BattleMode::FarmResources, int(_type), nullptr);
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogChapterEnter("event_scene", Of(_type).name);
}

void PopupResourceRush::QuickRaidClick() {
  if (isLeaving) return;
  CoreAnalytic::SafeLogEvent(false, Of(_type).raidEvent);
  // A raid repeats a won stage and leaves the progress as it is. With 3 won, it pays stage 3
  // again.
  const int won = StageOfRaid();
  if (won < 1) return ShowNotif("RUSH_RAID_NEEDS_A_STAGE");
  if (!CheckEnoughTicket("TICKETS_LACK_FOR_RAID")) return;
  // The ticket goes first; if it can't be taken, nothing is handed out.
  if (!CurrencyManager::Instance()->RemoveCurrency(Of(_type).ticket, 1, "game_event", Of(_type).name)) return;
  btnQuickRaid->SetInteractable(false);
  const std::vector<GameResource> rewards = FarmModeManager::RewardsOf(_type, won);
  ChestDataManager::Instance()->HandleRewards(rewards, "game_event", Of(_type).name + std::string("_quick_raid"));
  QovApp::Instance().SyncChangedData();
  // The button was switched off before the rewards were given, and comes back through this
  // callback. The ticket count has changed, so the buttons and colours are worked out anew.
  auto seen = [this] {
    btnQuickRaid->SetInteractable(true);
    UpdateUIs();
  };
  RewardManager::Instance()->ShowListReward(rewards, false, {this, seen});
}

void PopupResourceRush::AdClick() {
  // The exchange stands last, so the flag is raised only when the other checks let the click
  // through. A second click finds it raised and stops here.
  if (isLeaving || VideosLeft(_type) < 1 || std::exchange(isAskingForVideo, true)) return;
  CoreAnalytic::SafeLogEvent(false, Of(_type).startEvent);
  // The rush is captured by value, because _type may have changed when the video ends.
  auto ended = [this, type = _type](bool isWatched) { OnVideoEnd(type, isWatched); };
  AdsManager::Instance()->ShowRewardAds(VideoReward::None, {this, ended}, Of(_type).name);
}

/// The menu may show the other rush by now.
void PopupResourceRush::OnVideoEnd(FarmResourceType type, bool isWatched) {
  isAskingForVideo = false;
  if (!isWatched) return;
  // Takes the count before the decrement: with 3 videos left, this one is numbered 3 and 2 remain.
  // Together with the rush and the day, the number tells this gain from the day's others.
  const int left = (Profile().dailyRewardProfile.*Of(type).videos)--;
  const Qov::GainFor video(Format("{0}_ad {1} {2}", {Of(type).name, PlayerDay::Number(), left}));
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Daily, true);
  CurrencyManager::Instance()->AddCurrency(Of(type).ticket, 1, "game_event", Of(type).name + std::string("_ad_ticket"));
  QovApp::Instance().SyncChangedData();
  // Refreshes the rush now on show, which needn't be the one that got the ticket.
  UpdateUIs();
}

}  // namespace Varnholt
