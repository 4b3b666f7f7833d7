/*
 * Builds the list of tiers anew from the bands of a season. Bands of one tier become a single row,
 * with their star ranges joined by RangeOf and their rewards merged.
 */
#include "game/pvp/league/list_league_rank_manager.h"

#include "game/data/sprite_data_manager.h"
#include "game/pvp/league/item_ui_league.h"

namespace Varnholt {

/// "300-500", or "3000+" where there is no end.
static std::string RangeOf(const std::vector<LeagueSeasonRankViewModel>& bands) {
  // Needs at least one band, which InitListRank makes sure of. Bands of 300-399 and 400-500 give
  // "300-500".
  const int least = std::ranges::min(bands, {}, &LeagueSeasonRankViewModel::minStar).minStar;
  int most = 0;
  for (const LeagueSeasonRankViewModel& band : bands) {
    // A missing maximum and -1 both mean no upper end, and one such band leaves the whole range
    // open.
    if (band.maxStar.value_or(-1) == -1) return std::to_string(least) + "+";
    most = std::max(most, *band.maxStar);
  }
  return std::to_string(least) + "-" + std::to_string(most);
}

void ListLeagueRankManager::InitListRank(const std::vector<LeagueSeasonRankViewModel>& data, GameLeagueTier myTier) {
  for (Node* old : parentListLeague->Children()) Destroy(old);
  for (int tier = int(GameLeagueTier::Legend); tier >= int(GameLeagueTier::Wood); --tier) {
    std::vector<LeagueSeasonRankViewModel> bands;
    std::vector<GameResource> rewards;
    for (const LeagueSeasonRankViewModel& band : data) {
      if (LeagueHelper::GetTier(band.rank) != GameLeagueTier(tier)) continue;
      bands.push_back(band);
      for (const GameResource& reward : band.rewards) MergeReward(rewards, reward);
    }
    // A tier the season doesn't mention gets no row.
    if (bands.empty()) continue;
    Copy(itemLeague, parentListLeague.Get())
        ->SetData(SpriteDataManager::Instance()->GetIconRank(tier), LeagueHelper::NameOf(GameLeagueTier(tier)),
                  RangeOf(bands), GameLeagueTier(tier) == myTier, rewards);
  }
}

}  // namespace Varnholt
