/// The names of the ranks of the league, and what the season says of them.
#pragma once
#include "game/data/profile/league_records.h"

namespace Varnholt {

namespace LeagueHelper {

/// "Gold II"
std::string GetRankName(GameLeagueRank rank);
// In the player's language.
std::string NameOf(GameLeagueTier tier);
std::string NameOf(GameLeagueRank rank);
/// What the season says of that rank; a band without stars and rewards where it says nothing.
LeagueSeasonRankViewModel BandOf(const LeagueSeasonViewModel& season, GameLeagueRank rank);

}  // namespace LeagueHelper

}  // namespace Varnholt
