/*
 * Loads the league when its scene opens, shows the board and the player's season, and pays what
 * has been reached. LoadData fills the board and goes on to ShowSeason, which hands ranks that
 * aren't received yet to ClaimReached. Once they are paid, HandleShowListReward shows them popup
 * by popup. The scene can be closed during a wait, so IsOpen is asked before the screen is touched
 * again.
 */
#include "game/pvp/league/ui_league_manager.h"

#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/home_ui.h"
#include "game/pvp/data_league_manager.h"
#include "game/pvp/league/info_league_manager.h"
#include "game/pvp/league/league_condition_not_satisfied_panel.h"
#include "game/pvp/league/list_league_rank_manager.h"
#include "game/pvp/league/player_board.h"
#include "game/pvp/league/show_rw_league.h"
#include "game/pvp/league_helper.h"

namespace Varnholt {

void UILeagueManager::OnStart() {
  btnMyLeague->SetInteractable(false);
  btnClose->clicked.Add(this, &UILeagueManager::OnBtnCloseClick);
}

void UILeagueManager::OnEnable() {
  loading->SetActive(true);
  infoLeagueManager->node->SetActive(false);
  btnMyLeague->node->SetActive(false);
  HideListRank();
  LoadData();
  CoreAnalytic::SafeLogEvent(false, EventName::league_scene_appear);
}

void UILeagueManager::OnDisable() {
  if (HomeUI::Exists()) HomeUI::Instance()->BackFromLeague();
}

void UILeagueManager::OnBtnCloseClick() {
  AddressableSceneManager::UnloadScene(SceneName::LeagueScene);
  if (HomeUI::Exists()) HomeUI::Instance()->BackFromBattlePass();
}

// ---- what it shows

Task<> UILeagueManager::LoadData() {
  if (std::exchange(isLoadingData, true)) co_return;
  // Taken before the request, so the two waits overlap: data that takes 0.1 seconds is held for
  // another 0.2, data that takes 0.5 isn't held at all.
  const double readyAt = Time::Unscaled() + InitDelayTime;
  DataLeagueManager* league = DataLeagueManager::Instance();
  co_await league->GetDataAsync();
  isLoadingData = false;
  co_await Until([=] { return Time::Unscaled() >= readyAt; });
  if (!IsOpen()) co_return;
  const CurrentLeagueParticipantViewModel me = league->GetCurrentPlayerTableLeague();
  // A negative rank counts as not known, and then the player isn't told of missing stars. Local
  // data is judged whatever the rank.
  const bool isLocal = CoreData::Instance()->globalData.IsUseLocalData(), isKnown = isLocal || me.rank >= 0;
  if (isKnown && me.star < DataLeagueManager::starsToTakePart) conditionPanel->Show(me.star);
  // With local data it ends here: the board isn't filled and nothing is claimed.
  if (isLocal) co_return;
  InitListRank(league->GetCurrentPlayerLeaderboard());
  ShowSeason(me);
  loading->SetActive(false);
}

void UILeagueManager::ShowSeason(const CurrentLeagueParticipantViewModel& me) {
  const DataLeagueManager& league = *DataLeagueManager::Instance();
  // Without a season an empty one is used, and the list of tiers has no rows.
  const LeagueSeasonViewModel season = league.GetPlayerInfoRankSeason().value_or(LeagueSeasonViewModel());
  const LeagueSeasonRankViewModel band = league.GetPlayerInfoRankTable(me.star);
  const GameLeagueTier myTier = LeagueHelper::GetTier(band.rank);
  std::vector<GameLeagueRank> claimable, claimed;
  for (const ParticipantRankViewModel& reached : me.participantRanks)
    (reached.IsReceived() ? claimed : claimable).push_back(reached.rank);
  btnMyLeague->node->SetActive(true);
  infoLeagueManager->node->SetActive(true);
  // Has to get the whole list of open ranks, chests included, before it is cut down below.
  infoLeagueManager->SetDataLeague(season, band, me.star, claimable, claimed);
  listLeagueRankManager->InitListRank(season.ranks, myTier);

  // The first rank of the player's tier is the limit. If it is 7 and the ranks 5, 7 and 8 are
  // open, 5 and 7 are claimed here and 8 is left for a tap on its chest.
  const GameLeagueRank last = LeagueHelper::GetTierRank(myTier).front();
  std::erase_if(claimable, [&](GameLeagueRank rank) { return rank > last; });
  // The popups follow this order, the lowest rank first.
  std::ranges::sort(claimable);
  if (!claimable.empty()) ClaimReached(season, std::move(claimable));
}

void UILeagueManager::InitListRank(const std::vector<LeagueParticipantViewModel>& data) {
  std::vector<BoardEntry> entries;
  for (const LeagueParticipantViewModel& player : data) {
    entries.push_back(PlayerBoard::EntryOf(player, player.star));
    // EntryOf leaves the win rate at 0, so it is filled in afterwards.
    entries.back().winRate = player.winRate;
  }
  scrollRect->Show(std::move(entries));
}

void UILeagueManager::HideListRank() { scrollRect->node->SetActive(false); }
void UILeagueManager::ShowAllTableLeague() { listLeagueRankManager->node->SetActive(true); }

void UILeagueManager::ShowInPlaceOfLast(const Ref<Node>& rewardInfo) {
  // Hidden before the new one is shown: when the same list is asked for twice, it ends up visible.
  if (cacheObject) cacheObject->SetActive(false);
  cacheObject = rewardInfo;
  rewardInfo->SetActive(true);
}

// ---- what the player has reached

Task<> UILeagueManager::ClaimReached(LeagueSeasonViewModel season, std::vector<GameLeagueRank> ranks) {
  // The season and the ranks are held by value, as the caller's locals are gone by the time the
  // answer comes.
  const bool isPaid = co_await DataLeagueManager::Instance()->ClaimRewards(ranks, "league_season");
  if (isPaid && IsOpen()) HandleShowListReward(season, std::move(ranks));
}

// Shows the first rank that pays something and leaves the rest to the callback of its popup, which
// calls this again with a shorter list. The chain ends when no rank that pays is left.
void UILeagueManager::HandleShowListReward(const LeagueSeasonViewModel& season, std::vector<GameLeagueRank> ranks) {
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
  const auto pays = [&](GameLeagueRank rank) { return !LeagueHelper::BandOf(season, rank).rewards.empty(); };
  const auto first = std::ranges::find_if(ranks, pays);
  if (first == ranks.end()) return;
  const GameLeagueRank rank = *first;
  // Also drops the ranks before it that pay nothing. If the first of three pays nothing, the
  // second is shown and only the third remains. The rank was copied above because erase makes the
  // iterator invalid.
  ranks.erase(ranks.begin(), first + 1);
  // Captures copies, since the popup may be closed long after this call has returned.
  const Callback<> next = {this, [=, this] { HandleShowListReward(season, ranks); }};
  const std::vector<GameResource> rewards = LeagueHelper::BandOf(season, rank).rewards;
  // Whoever reaches the first rank of a tier has just risen into it.
  const bool isPromotion = rank == LeagueHelper::GetTierRank(LeagueHelper::GetTier(rank)).front();
  if (isPromotion)
    showRwLeagueLog->ShowPromotionListReward(rank, rewards, next);
  else
    showRwLeagueLog->ShowListReward(rank, rewards, next);
}

}  // namespace Varnholt
