/*
 * Runs the scene of the defence log. LoadData waits for reward claims under way, fetches the
 * raids, makes one item for each and hands them to ShowRewards, which opens the popup if there is
 * something to pay. Between OnStart and OnDestroy the scene also listens for a finished match
 * search, which leads straight into the revenge battle.
 */
#include "game/pvp/defence/ui_defense_battle_logs_manager.h"

#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/home_ui.h"
#include "game/pvp/defence/item_ui_defense_battle_log.h"
#include "game/pvp/defence/popup_battle_log_rewards.h"
#include "game/pvp/match_making_manager.h"

namespace Varnholt {

void UIDefenseBattleLogsManager::OnStart() {
  if (HomeUI::Exists()) HomeUI::Instance()->HideContent();
  CoreAnalytic::SafeLogEvent(false, EventName::battle_log_scene_appear);
  LoadData();
  if (MatchMakingManager::Exists())
    MatchMakingManager::Instance()->onComplete.Add(this, &UIDefenseBattleLogsManager::StartRevengeBattle);
}

void UIDefenseBattleLogsManager::OnDestroy() {
  // Asked again, as the manager may be gone by now. If it isn't, it must not keep a listener that
  // is being destroyed.
  if (MatchMakingManager::Exists()) MatchMakingManager::Instance()->onComplete.RemoveAll(this);
  Singleton::OnDestroy();
}

Task<> UIDefenseBattleLogsManager::LoadData() {
  LoadingFX::ToggleIfThere(true);
  co_await Until([] { return !PopupBattleLogRewards::IsClaiming(); });  // or the same would be offered once more
  std::vector<PlayerDefenseBattleResponse> records =
      co_await Qov::QovApp::Instance().battleService.GetLatestDefensePvpRecords();
  // Comes before the check below, or the loading sign would stay on when the scene was left during
  // a wait.
  LoadingFX::ToggleIfThere(false);
  if (!IsAlive()) co_return;
  textNoLogsObject->SetActive(records.empty());
  // Newest first; raids of the same time keep the order in which they came.
  std::ranges::stable_sort(records, std::greater(), &PlayerDefenseBattleResponse::createdAt);
  for (const PlayerDefenseBattleResponse& record : records)
    _itemBattleLogs.emplace_back(Copy(itemPrefab, parentListPlayer.Get()))->Setup(record);
  ShowRewards(records);
}

void UIDefenseBattleLogsManager::ShowRewards(const std::vector<PlayerDefenseBattleResponse>& records) {
  std::vector<DefenceClaim> offered = DefenceClaim::Of(records);
  std::vector<GameResource> rewards;
  // Merged over all claims for display only; `offered` still has the amounts by raid.
  for (const DefenceClaim& claim : offered)
    for (const GameResource& reward : claim.Rewards()) MergeReward(rewards, reward);
  // Also true for an empty list, so no popup opens when no raid is unpaid.
  if (std::ranges::none_of(rewards, [](const GameResource& reward) { return reward.amount > 0; })) return;
  const auto hasHeldSince = [](const PlayerDefenseBattleResponse& raid) {
    // The status is the raider's: his defeat means that the island held. Of three unpaid raids
    // with two defeats the popup says 2, though it pays for all three.
    return raid.status == GameMatchStatus::LOSE && PopupBattleLogRewards::IsUnpaid(raid);
  };
  const int timesHeld = int(std::ranges::count_if(records, hasHeldSince));
  popupBattleLogRewards->Show(std::move(rewards), timesHeld, false, std::move(offered));
}

void UIDefenseBattleLogsManager::HandleBack() {
  if (HomeUI::Exists()) HomeUI::Instance()->BackFromBattleLog();
  AddressableSceneManager::UnloadScene(SceneName::DefenseBattleLogsScene);
}

void UIDefenseBattleLogsManager::DisableAllRevenges() {
  for (const Ref<ItemUIDefenseBattleLog>& item : _itemBattleLogs) item->DisableRevenge();
}
void UIDefenseBattleLogsManager::EnableAllRevenges() {
  for (const Ref<ItemUIDefenseBattleLog>& item : _itemBattleLogs) item->EnableRevenge();
}

void UIDefenseBattleLogsManager::StartRevengeBattle() { MatchMakingManager::Instance()->EnterBattle(); }

}  // namespace Varnholt
