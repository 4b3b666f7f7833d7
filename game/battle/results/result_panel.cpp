#include "game/battle/results/result_panel.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/battle/battle_controller.h"
#include "game/battle/results/end_game_function.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/files/cache_helper.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/drop_configs.h"
#include "game/data/tables/tutorial_game_reward_config.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/item_reward_battle.h"
#include "game/heroes/base_hero_controller.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/progression/adventure/adventure_log_manager.h"
#include "game/pve/campaign_data.h"
#include "game/pve/pve_data_manager.h"
#include "game/pvp/match_making_manager.h"
#include "game/roguelike/roguelike_system.h"
#include "game/roguelike/star_system.h"

namespace Varnholt {

using Qov::QovApp;

constexpr float firstTileDelay = 0.5f, nextTileDelay = 0.13f, tilePopTime = 0.3f;  // seconds

bool ResultPanel::IsGameMode() {
  return BattleController::IsMode(BattleMode::Defender) || BattleController::IsMode(BattleMode::Tower) ||
         BattleController::IsMode(BattleMode::FarmResources);
}

bool ResultPanel::IsForSomebody() { return QovApp::Instance().profile && ChestDataManager::Exists(); }

bool ResultPanel::IsLocalRaid() {
  return BattleController::IsMode(BattleMode::Pvp) && CoreData::Instance()->globalData.IsUseLocalData();
}

float ResultPanel::BuildingDamageRatio() {
  const StarSystem* stars = BattleController::instance->Get<StarSystem>();
  return stars ? stars->GetPerHpBuilding() : 0;
}

std::vector<GameResource> ResultPanel::RewardsOfStages(int count) {
  const std::vector<DataRound>& stages = PVEDataManager::GetCurrentRPGLevel().levelData.listRound;
  const int chapter = QovApp::Instance().profile->currentRpgLevel;
  std::vector<GameResource> rewards;
  for (int round = 0; round < std::min(count, int(stages.size())); ++round) {
    const DataRound& stage = stages[round];
    const auto& its =
        PVEDataManager::HasReceivedFirstWinRewards(chapter, round) ? stage.winRewards : stage.firstWinRewards;
    rewards.insert(rewards.end(), its.begin(), its.end());
  }
  return rewards;
}

std::string ResultPanel::Location() {
  if (BattleController::IsMode(BattleMode::Campaign)) return "pve";
  if (BattleController::IsMode(BattleMode::Pvp)) return "pvp";
  return BattleController::IsMode(BattleMode::Defender) ? "Defender" : "";
}

Task<> ResultPanel::Open(const char* event, const char* counter) {
  CoreAnalytic::SafeLogEvent(false, event);
  const int count = Preferences::GetInt(counter) + 1;
  Preferences::SetInt(counter, count);
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogUserProperty(counter, std::to_string(count));
  content->SetAlpha(0);
  Tween::Fade(content, 1, time).InRealTime();
  if (IsForSomebody()) try {
      Task<> load = IsGameMode() ? LoadDataGameMode() : LoadData();
      co_await load;
    } catch (const std::exception&) {
      if (!IsAlive()) co_return;
      LogError("while settling the battle", std::current_exception());
      ShowButtons();
    }
  else
    ShowButtons();
  isSettled = true;
}

void ResultPanel::ShowButtons() { btnHome->node->SetActive(true); }

// ---- what the backend has to say

Task<bool> ResultPanel::Prepare(std::vector<GameResource> rewards) {
  const std::string player = QovApp::Instance().id;
  auto goesOn = [&] { return IsAlive() && QovApp::Instance().id == player; };
  for (;;) {
    ProcessRewardResult result = co_await ChestDataManager::Instance()->PreprocessListReward(std::move(rewards));
    if (!goesOn()) co_return false;
    resources = result.rewards;
    if (result.isSuccess) co_return true;
    const bool again = co_await AskToTryAgain(AskAboutGear);
    if (!again || !goesOn()) co_return goesOn();
    rewards = std::move(result.rewards);
    rewards.insert(rewards.end(), result.missing.begin(), result.missing.end());
  }
}

/// What it says now may be that the player is signed out.
static bool IsMessageBoxFree() { return !NotificationController::instance->IsShowing(); }

void ResultPanel::AskAboutGear(NotificationController& box, Callback<> again, Callback<> without) {
  box.SetErrorTitle()
      .SetText(Localized("RESULT_GEAR_FAILED"))
      .WithYesButton(Localized("RETRY"), std::move(again))
      .WithNoButton(Localized("RESULT_GO_ON"), std::move(without));
}

void ResultPanel::AskAboutRaid(NotificationController& box, Callback<> again, Callback<> without) {
  box.SetInformationTitle()
      .SetText(Localized("RESULT_NO_SERVER"))
      .WithYesButton(Localized("OK"), std::move(again))
      .WithExitButton(std::move(without));
}

/// Asks anew when another box has taken the place of this one.
Task<bool> ResultPanel::AskToTryAgain(Question question) {
  for (triesAgain.reset(); IsAlive() && !triesAgain;) {
    co_await Until(IsMessageBoxFree);
    if (!IsAlive()) break;
    NotificationController& box = NotificationController::instance->Initialize();
    question(box, {this, [this] { triesAgain = true; }}, {this, [this] { triesAgain = false; }});
    box.Show();
    co_await Until([&] { return !IsAlive() || triesAgain || IsMessageBoxFree(); });
  }
  co_return triesAgain.value_or(false);
}

Task<bool> ResultPanel::SubmitRaid(GameMatchStatus status) {
  const std::string player = QovApp::Instance().id;
  auto goesOn = [&] { return IsAlive() && QovApp::Instance().id == player; };
  const std::optional<MatchMakingResponse>& match = MatchMakingManager::Instance()->currentResponse;
  const Guid matchId = match ? match->matchId : Guid();
  std::vector<ChestItemDropRate> chests;
  if (const auto& system = RoguelikeSystem::instance) {
    if (status == GameMatchStatus::WIN) system->BringLootIn();
    chests = ChestDataManager::GetFlatListChest(system->listChestCollected, BattleMode::Pvp);
  }
  for (;;) {
    const auto answer = co_await EndGameFunction::SubmitPvpResult(matchId, status, 0, BuildingDamageRatio(),
                                                                  FindAll<BaseHeroController>(true), chests);
    if (!goesOn()) co_return false;
    if (answer) {
      if (!co_await Prepare(answer->rewards)) co_return false;
      Qov::UnpaidClaims::Take(EndGameFunction::ClaimOf(matchId));
      break;
    }
    const bool again = co_await AskToTryAgain(AskAboutRaid);
    if (!goesOn()) co_return false;
    if (!again) {
      OnException();
      co_return false;
    }
  }
  Qov::ServerLogIngression::EnqueueLog(
      "Receive", "ClaimBattleReward", "Currency",
      {{"Match", TextForm<Guid>::ToText(matchId)}, {"Rewards", ParseJson(ToJson(resources))}});
  co_return true;
}

// ---- progress and pay

void ResultPanel::EndChapter(GameMatchStatus status, int stagesWon) {
  VnUserProfile& profile = *QovApp::Instance().profile;
  if (stagesWon > 0) profile.UpdateMaxPlayerRound(profile.currentRpgLevel, stagesWon - 1);
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Rpg, true);
  EndGameFunction::SubmitPveResult(profile.currentRpgLevel, profile.currentRpgRound, status, 0, 0,
                                   FindAll<BaseHeroController>(true), {}, resources);
  if (TutInHomeManager::IsInBattleTut()) TutInHomeManager::SetFtueStepBattle(GlobalData::finishedTutorial, true);
}

void ResultPanel::Pay(const std::string& location, const std::string& event) {
  ChestDataManager::Instance()->HandleRewards(resources, location, event);
  QovApp::Instance().SaveBeforeUpload();  // without the quiet second: what the player sees now must be kept
  CacheGameConfigs::Get().listBattleResource = resources;
  for (const GameResource& reward : resources) {
    if (reward.id == int(CurrencyType::LeaguePoint)) CacheHelper::RemoveDataAsync(CacheHelper::CacheLeaguePlayer);
    if (reward.id == int(CurrencyType::AdventurePoint))
      CoreAnalytic::SafeLogEvent(false, EventName::adventure_log_point,
                                 {{"medals", AdventureLogManager::GetMedal().ToString()}});
  }
}

// ---- what is shown

Routine ResultPanel::InitRewardUIs(Ref<Node> row) {
  for (Node* old : row->Children()) Destroy(old);
  itemRewardBattles.clear();
  for (size_t i = 0; i < resources.size(); ++i)  // all hold their places from the start
    itemRewardBattles.emplace_back(Copy(itemRewardPrefab, row.Get()))->node->SetLocalScale(0);
  FitList(*row);
  for (size_t i = 0; i < resources.size(); ++i) {
    co_await RealSeconds(i == 0 ? firstTileDelay : nextTileDelay);
    itemRewardBattles[i]->SetData(resources[i]);
    Tween::Scale(itemRewardBattles[i]->node, 1, tilePopTime).With(Ease::OutBack).InRealTime();
    PlayTileSound();
  }
}

void ResultPanel::FitList(Node& row) const {
  row.Parent()->Parent()->SetActive(!resources.empty());  // with its title
  if (resources.empty()) return;
  Layout::Rebuild(AreaOf(*node));
  Layout::Rebuild(AreaOf(row));
  Rectangle& view = AreaOf(*row.Parent());
  const float taken = BattleController::instance->GetTotalBuilding() > 0 ? AreaOf(*buildingRow).Height() : 0;
  view.SetSize({0, std::min(AreaOf(row).Height(), mostListHeight - taken)});
}

Routine ResultPanel::IERunProgressBar() {
  const int total = BattleController::instance->GetTotalBuilding();
  const int destroyed = BattleController::instance->GetDestroyedBuilding();
  buildingRow->SetActive(total > 0);
  txtAmountBuilding->SetText(Format("{0}/{1}", {destroyed, total}));
  imgPercent->SetValue(0);
  co_await Tween::Slide(imgPercent, total > 0 ? float(destroyed) / float(total) : 0, timeProgressBar).InRealTime();
}

// ---- ways out

static bool IsCurtainCalled() { return TransitionFX::Instance()->isClosing; }

Task<> ResultPanel::Leave(std::function<void()> way) {
  if (IsCurtainCalled() || std::exchange(isLeaving, true)) co_return;
  if (!isSettled) {
    LoadingFX::ToggleIfThere(true);
    co_await Until([this] { return !IsAlive() || isSettled; });
    LoadingFX::ToggleIfThere(false);
  }
  isLeaving = false;
  if (IsAlive() && !IsCurtainCalled()) way();
}

void ResultPanel::OnException() {
  if (IsCurtainCalled()) return;
  GameEventManager::Instance()->isNeedFadeOut = true;
  SceneLoaderHelper::LoadSceneAddictive(SceneName::MainMenuScene, false);
}

}  // namespace Varnholt
