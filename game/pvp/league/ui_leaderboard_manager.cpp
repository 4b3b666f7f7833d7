/*
 * Loads the board of team power when its scene opens, and leads back to the home screen. LoadData
 * hands the players to InitListRank, which puts in the own power as it is now. That can change the
 * order, so the entries are sorted and numbered here before the list gets them.
 */
#include "game/pvp/league/ui_leaderboard_manager.h"

#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/home_ui.h"
#include "game/pvp/league/data_leaderboard_attack_power_manager.h"
#include "game/pvp/league/player_board.h"

namespace Varnholt {

/// As it stands on the home screen. The board is up to a minute older, and follows the last upload.
static int TeamPower() { return ServiceContainer::instance->heroCollectionDataManagementService->GetTeamPower(); }

void UILeaderboardManager::OnStart() { btnClose->clicked.Add(this, &UILeaderboardManager::OnBtnCloseClick); }

void UILeaderboardManager::OnEnable() {
  loading->SetActive(true);
  HideListRank();
  LoadData();
  CoreAnalytic::SafeLogEvent(false, EventName::leaderboard_scene_appear);
}

void UILeaderboardManager::OnDisable() {
  if (HomeUI::Exists()) HomeUI::Instance()->BackFromLeague();
}

void UILeaderboardManager::OnBtnCloseClick() {
  AddressableSceneManager::UnloadScene(SceneName::LeaderboardScene);
  if (HomeUI::Exists()) HomeUI::Instance()->BackFromBattlePass();
}

Task<> UILeaderboardManager::LoadData() {
  // exchange returns the old value, so only the first call goes on. The flag stays set, and later
  // calls return at once.
  if (std::exchange(isLoadingData, true)) co_return;
  const auto board = co_await DataLeaderboardAttackPowerManager::Instance()->GetDataAsync();
  // The scene may have been closed during the wait.
  if (!IsAlive() || !board) co_return;
  InitListRank(board->topPlayerLeaderboard);
  loading->SetActive(false);
}

void UILeaderboardManager::InitListRank(const std::vector<Qov::UserLeaderboardViewModel>& data) {
  std::vector<BoardEntry> entries;
  for (const Qov::UserLeaderboardViewModel& player : data) {
    entries.push_back(PlayerBoard::EntryOf(player, player.attackPower));
    // With 900 for another player and an own 700 that has grown to 950 since, the own row moves up
    // to the first place.
    if (entries.back().isMyPlayer) entries.back().score = TeamPower();
  }
  // Stable, so players of equal power keep the order of the data.
  std::ranges::stable_sort(entries, std::greater(), &BoardEntry::score);
  // Equal scores still get different ranks: 900, 800, 800 become 1, 2, 3.
  for (int rank = 0; BoardEntry & entry : entries) entry.rank = ++rank;
  scrollRect->Show(std::move(entries));
}

void UILeaderboardManager::HideListRank() { scrollRect->node->SetActive(false); }

}  // namespace Varnholt
