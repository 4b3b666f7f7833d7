/*
 * Turns tiers and ranks into text and finds a rank's band in a season. A rank's name in the
 * player's language is put together from the translated tier and the step that GetRankName writes.
 */
#include "game/pvp/league_helper.h"

#include "engine/data/json.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

std::string LeagueHelper::NameOf(GameLeagueTier tier) {
  return Localized("LEAGUE_TIER_" + EnumToText(TypeOf<GameLeagueTier>(), int64_t(tier)));
}

std::string LeagueHelper::NameOf(GameLeagueRank rank) {
  const std::string name = GetRankName(rank);
  const size_t step = name.find(' ');
  // The step keeps its leading space, so "Gold II" gives " II". A rank without steps is just
  // called by its tier.
  return NameOf(GetTier(rank)) + (step == name.npos ? "" : name.substr(step));
}

std::string LeagueHelper::GetRankName(GameLeagueRank rank) {
  std::string name = EnumToText(TypeOf<GameLeagueRank>(), int64_t(rank));
  // A last digit from 1 to 3 becomes that many I's, as in "Gold2" to "Gold II". Other names stay
  // as they are.
  if (const int step = name.back() - '0'; step >= 1 && step <= 3)
    name.replace(name.size() - 1, 1, " " + std::string(size_t(step), 'I'));
  return name;
}

LeagueSeasonRankViewModel LeagueHelper::BandOf(const LeagueSeasonViewModel& season, GameLeagueRank rank) {
  const auto band = std::ranges::find(season.ranks, rank, &LeagueSeasonRankViewModel::rank);
  return band == season.ranks.end() ? LeagueSeasonRankViewModel{.rank = rank} : *band;
}

}  // namespace Varnholt
