/*
 * Checks how LeagueHelper maps ranks to tiers, tiers to the ranks of possible opponents, and ranks
 * to names.
 */
#include "game/pvp/league_helper.h"

#include <doctest/doctest.h>

using namespace Varnholt;

TEST_CASE("ranks make tiers, and opponents come from the tiers around") {
  using enum GameLeagueRank;
  CHECK(LeagueHelper::GetTier(Unranked) == GameLeagueTier::Unranked);
  CHECK(LeagueHelper::GetTier(Champion1) == GameLeagueTier::Champion);
  CHECK(LeagueHelper::GetTier(Legend) == GameLeagueTier::Legend);
  for (int rank = 0; rank <= int(Legend1); ++rank) {
    const auto tier = LeagueHelper::GetTierRank(LeagueHelper::GetTier(GameLeagueRank(rank)));
    // Each rank has to occur exactly once in the list of its own tier, which ties GetTier and
    // GetTierRank together.
    CHECK(std::ranges::count(tier, GameLeagueRank(rank)) == 1);
  }
  auto opponents = [](GameLeagueTier tier) { return LeagueHelper::GetMatchmakingRankForTier(tier); };
  CHECK(opponents(GameLeagueTier::Unranked) == std::vector{Unranked, Wood, Wood3, Wood2, Wood1});
  // The own tier comes first, then the one below, then the one above, as Silver shows; Bronze
  // leaves out Wood, and the list for Legend ends on Champion1.
  CHECK(opponents(GameLeagueTier::Bronze) ==
        std::vector{Bronze, Bronze3, Bronze2, Bronze1, Silver, Silver3, Silver2, Silver1});
  CHECK(opponents(GameLeagueTier::Silver) ==
        std::vector{Silver, Silver3, Silver2, Silver1, Bronze, Bronze3, Bronze2, Bronze1, Gold, Gold3, Gold2, Gold1});
  CHECK(opponents(GameLeagueTier::Legend).back() == Champion1);

  CHECK(LeagueHelper::GetRankName(Silver3) == "Silver III");
  CHECK(LeagueHelper::GetRankName(Legend1) == "Legend I");
  CHECK(LeagueHelper::GetRankName(Gold) == "Gold");
}
