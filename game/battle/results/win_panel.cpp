#include "game/battle/results/win_panel.h"

#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "engine/graphics/camera.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/battle/battle_controller.h"
#include "game/battle/results/battle_stats_controller.h"
#include "game/core/analytics/event_name.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/tutorial_game_reward_config.h"
#include "game/home/offers/event_pack_popup_showing_manager.h"
#include "game/map/pvp_map_manager.h"
#include "game/pve/defence/defender_data.h"
#include "game/pve/defence/defender_mode_manager.h"
#include "game/pve/game_mode_data.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/rushes/farm_mode_manager.h"
#include "game/pve/stages/defender_game_state.h"
#include "game/roguelike/relics/relic_database.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

constexpr float mvpDelay = 1;      // seconds
constexpr float mvpVolume = 0.3f;  // of its sound

void WinPanel::OnEnable() {
  if (std::exchange(hasOpened, true)) return;
  if (PvPMapManager::Exists()) PvPMapManager::Instance()->HideAll();
  btnHome->node->SetActive(false);
  const bool isNormal = !IsGameMode();
  if (Camera* camera = MainCamera(); camera && isNormal) camera->SetEnabled(false);
  for (const Ref<Node>& part : {winNormal, outline, renderHero}) part->SetActive(isNormal);
  winGameMode->SetActive(!isNormal);
  battleStatsController->LoadHero();
  StartRoutine(ShowMVP());
  EventPackPopupShowingManager::isBackFromBattle = true;
  Open(EventName::battle_victory_scene_appear, EventName::victory_count);
}

int WinPanel::GetMvpId() const { return battleStatsController->GetMVPId(); }

// ---- campaign and raids

Task<> WinPanel::LoadData() {
  if (IsLocalRaid()) {
    WinLocalRaid();
  } else if (BattleController::IsMode(BattleMode::Pvp)) {
    txtChapter->node->SetActive(false);
    if (!co_await SubmitRaid(GameMatchStatus::WIN)) co_return;
    Pay(Location(), Location() + "_win");
  } else {
    SettleChapter();
    if (!co_await settlement) co_return;
  }
  if (IsAlive()) StartRoutine(ShowRewards(parentListRw));
}

void WinPanel::WinLocalRaid() {
  resources = ftueRewardConfig->GetCompleteReward(false);
  CoreData::Instance()->globalData.CompleteLocalMap(false, true);
  std::erase_if(resources, [](const GameResource& reward) { return reward.amount < 1; });
  Qov::ServerLogIngression::EnqueueLog("Receive", "ClaimFtueReward", "Currency",
                                       {{"Rewards", ParseJson(ToJson(resources))}});
  for (GameResource& reward : resources) {
    const bool isCurrency = reward.itemCategory == ItemCategory::Currency;
    const bool isLeaguePoint = isCurrency && reward.id == int(CurrencyType::LeaguePoint);
    if (isLeaguePoint && !ServiceContainer::instance->IsFeatureUnlock("League")) continue;
    if (isCurrency && !isLeaguePoint && reward.id != int(CurrencyType::AdventurePoint))
      reward.amount = int(BuildingDamageRatio() * float(reward.amount));
    txtChapter->SetText(Localized("RESULT_PROLOGUE_COMPLETED"));
  }
  Pay(Location(), Location() + "_win");
}

/// The home screen asks for a rating after two of the chapters, once each.
static void FlagRating(int level) {
  const int chapter = Qov::RemoteConfigSDK::Values().chapterShowRating;
  const std::string key = "ShowRatingPopup_Chapter_" + std::to_string(level + 1);
  if ((level + 1 != chapter && level != chapter + 1) || Preferences::GetInt(key) == 1) return;
  Preferences::SetInt(key, 1);
  Preferences::SetInt("ShowRatingPopup", 1);
}

void WinPanel::SettleChapter() {
  if (IsForSomebody() && !std::exchange(isSettling, true)) settlement = WinChapter();
}

Task<bool> WinPanel::WinChapter() {
  const int level = PVEDataManager::GetCurrentRPGLevel().level;
  const int stages = QovApp::Instance().profile->currentRpgRound + 1;
  txtChapter->SetText(Localized("RESULT_CHAPTER_COMPLETED", {level + 1}));
  std::vector<GameResource> rewards = RewardsOfStages(stages);
  if (RoguelikeSystem::instance) RoguelikeSystem::instance->CollectAllRewards(rewards);
  if (!co_await Prepare(std::move(rewards))) co_return false;

  FlagRating(level);
  EndChapter(GameMatchStatus::WIN, stages);
  VnUserProfile& profile = *QovApp::Instance().profile;
  profile.UpdateRpg(profile.currentRpgLevel + 1, 0);
  EventDispatcher::PostEvent(EventID::ClearChapter, this);
  PVEDataManager::Instance()->ResetData();
  Pay(Location(), Location() + "_win");
  co_await QovApp::Instance().SaveBeforeUpload();  // nothing is told of it until it lies on the disk
  co_return true;
}

// ---- the other modes

Task<> WinPanel::LoadDataGameMode() {
  const bool isRush = BattleController::IsMode(BattleMode::FarmResources);
  Task<bool> winning = isRush ? WinRush() : BattleController::IsMode(BattleMode::Tower) ? WinTower() : WinDefence();
  if (co_await winning && IsAlive()) StartRoutine(ShowRewards(parentListRwGameMode));
}

Task<bool> WinPanel::WinDefence() {
  const DefenderGameState& run = *DefenderModeManager::Instance()->state;
  const int rounds = int(ServiceContainer::instance->defenderData->defenderRoundDatas.size());
  const int reached = std::min(QovApp::Instance().profile->defenderRound + int(run.spawnGroupManagers.size()), rounds);
  const int roundsPerGame = PVEDataManager::GetDefenderLevelToSave();
  ShowStage(roundsPerGame == 0 ? 0 : reached / roundsPerGame);
  if (!co_await Prepare(PVEDataManager::GetDefenderResources(run.currentStep, reached, true))) co_return false;

  QovApp::Instance().profile->defenderRound = reached;
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Rpg, true);
  Pay("Defender", "Defender_win");
  co_return true;
}

Task<bool> WinPanel::WinTower() {
  QovApp& app = QovApp::Instance();
  const Ref<TowerData> tower = ServiceContainer::instance->bossTowerData;
  const int level = app.profile->currentTowerBossLevel;
  ShowStage(level);
  std::vector<GameResource> rewards = tower->GetRewards(level);
  if (RoguelikeSystem::instance) RoguelikeSystem::instance->CollectAllRewards(rewards);
  if (!co_await Prepare(std::move(rewards))) co_return false;

  app.SetInt("TowerBoss", level);
  app.profile->UpdateCurrentTower(std::min(level + 1, int(tower->towerLevelData.size())), 1);
  Pay("game_event", "lonely_tower_battle");
  co_return true;
}

Task<bool> WinPanel::WinRush() {
  const bool isCoin = FarmModeManager::Instance()->IsCoin();
  const int level = FarmModeManager::Instance()->Level();
  const ServiceContainer& services = *ServiceContainer::instance;
  ShowStage(level);
  auto rewards = isCoin ? services.farmCoinData->GetRewards(level) : services.farmSoulData->GetRewards(level);
  const RelicRootData& relics = RelicDatabase::RootData();
  const double percent = isCoin ? relics.rateBonusCoinGain : relics.rateBonusSoulGain;
  for (GameResource& reward : rewards) reward.amount = Holdable(int64_t(reward.amount * (100 + percent) / 100));
  if (!co_await Prepare(std::move(rewards))) co_return false;

  VnUserProfile& profile = *QovApp::Instance().profile;
  int& highest = isCoin ? profile.coinTowerLevel : profile.soulTowerLevel;
  highest = std::max(highest, level);
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Rpg, true);
  Pay("game_event", isCoin ? "gold_rush_battle" : "soul_rush_battle");
  co_return true;
}

// ---- what is shown

void WinPanel::ShowStage(int number) {
  txtStage->SetText(Localized("RESULT_STAGE"));
  txtStageNumber->SetText(std::to_string(number));
}

Routine WinPanel::ShowRewards(Ref<Node> row) {
  StartRoutine(InitRewardUIs(row));
  co_await IERunProgressBar();
  ShowButtons();
}

void WinPanel::PlayTileSound() const {
  if (SoundManager::instance) SoundManager::instance->PlayRewards();
}

Routine WinPanel::ShowMVP() {
  co_await RealSeconds(mvpDelay);
  const int index = battleStatsController->GetMVPIndex();
  const size_t squad = BattleController::ListHeroesNoNPC().size();
  if (index < 0 || index >= int(squad) || (squad != 2 && squad != 3) || !winNormal->IsActive()) co_return;
  const Ref<Node>& badge = (squad == 3 ? mvpIcons_team3 : mvpIcons_team2)[index];
  badge->SetActive(true);
  mvpVFX->SetParent(badge.Get(), false);
  mvpVFX->SetChildIndex(0);
  mvpVFX->SetActive(true);
  if (SoundManager::instance) SoundManager::instance->PlayStarPop(mvpVolume);
}

}  // namespace Varnholt
