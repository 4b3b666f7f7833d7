/// The ranks of the league in tiers, and their names.
#pragma once
#include "game/data/profile/league_records.h"

namespace Varnholt {

ENUM(GameLeagueTier, Unranked, Wood, Bronze, Silver, Gold, Master, Champion, Legend)

namespace LeagueHelper {

GameLeagueTier GetTier(GameLeagueRank rank);
/// From the lowest.
std::vector<GameLeagueRank> GetTierRank(GameLeagueTier tier);
/// Whom somebody of that tier may meet in a raid: its own ranks, and those of the tiers beside it.
std::vector<GameLeagueRank> GetMatchmakingRankForTier(GameLeagueTier tier);
/// "Gold II"
std::string GetRankName(GameLeagueRank rank);
// In the player's language.
std::string NameOf(GameLeagueTier tier);
std::string NameOf(GameLeagueRank rank);
/// What the season says of that rank; a band without stars and rewards where it says nothing.
LeagueSeasonRankViewModel BandOf(const LeagueSeasonViewModel& season, GameLeagueRank rank);

}  // namespace LeagueHelper

}  // namespace Varnholt
