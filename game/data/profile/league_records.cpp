/*
 * Converts between ranks and tiers by arithmetic on the order of the two enums, in which four
 * ranks follow each other for each tier after Unranked.
 */
#include "game/data/profile/league_records.h"

namespace Varnholt {

constexpr int ranksInTier = 4;

GameLeagueTier LeagueHelper::GetTier(GameLeagueRank rank) {
  if (rank < GameLeagueRank::Unranked || rank > GameLeagueRank::Champion1) return GameLeagueTier::Legend;
  // Rounds up: Wood to Wood1 are 1 to 4 and give 1, Bronze is 5 and gives 8 / 4 = 2.
  return GameLeagueTier((int(rank) + ranksInTier - 1) / ranksInTier);
}

std::vector<GameLeagueRank> LeagueHelper::GetTierRank(GameLeagueTier tier) {
  if (tier == GameLeagueTier::Unranked) return {GameLeagueRank::Unranked};
  std::vector<GameLeagueRank> ranks;
  if (tier < GameLeagueTier::Unranked || tier > GameLeagueTier::Legend) return ranks;
  for (int place = 0; place < ranksInTier; ++place)
    ranks.push_back(GameLeagueRank((int(tier) - 1) * ranksInTier + 1 + place));
  return ranks;
}

// Gold gives its own four first, then Silver's, then Master's.
std::vector<GameLeagueRank> LeagueHelper::GetMatchmakingRankForTier(GameLeagueTier tier) {
  std::vector<GameLeagueRank> ranks = GetTierRank(tier);
  auto add = [&](int other) {
    for (GameLeagueRank rank : GetTierRank(GameLeagueTier(other))) ranks.push_back(rank);
  };
  if (tier >= GameLeagueTier::Silver) add(int(tier) - 1);
  if (tier <= GameLeagueTier::Champion) add(int(tier) + 1);
  return ranks;
}

}  // namespace Varnholt
