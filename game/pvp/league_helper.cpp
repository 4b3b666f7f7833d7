#include "game/pvp/league_helper.h"

#include "engine/data/json.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

constexpr int ranksInTier = 4;

GameLeagueTier LeagueHelper::GetTier(GameLeagueRank rank) {
  if (rank < GameLeagueRank::Unranked || rank > GameLeagueRank::Champion1) return GameLeagueTier::Legend;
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

std::vector<GameLeagueRank> LeagueHelper::GetMatchmakingRankForTier(GameLeagueTier tier) {
  std::vector<GameLeagueRank> ranks = GetTierRank(tier);
  auto add = [&](int other) {
    for (GameLeagueRank rank : GetTierRank(GameLeagueTier(other))) ranks.push_back(rank);
  };
  if (tier >= GameLeagueTier::Silver) add(int(tier) - 1);
  if (tier <= GameLeagueTier::Champion) add(int(tier) + 1);
  return ranks;
}

std::string LeagueHelper::NameOf(GameLeagueTier tier) {
  return Localized("LEAGUE_TIER_" + EnumToText(TypeOf<GameLeagueTier>(), int64_t(tier)));
}

std::string LeagueHelper::NameOf(GameLeagueRank rank) {
  const std::string name = GetRankName(rank);
  const size_t step = name.find(' ');
  return NameOf(GetTier(rank)) + (step == name.npos ? "" : name.substr(step));
}

std::string LeagueHelper::GetRankName(GameLeagueRank rank) {
  std::string name = EnumToText(TypeOf<GameLeagueRank>(), int64_t(rank));
  if (const int step = name.back() - '0'; step >= 1 && step <= 3)
    name.replace(name.size() - 1, 1, " " + std::string(size_t(step), 'I'));
  return name;
}

LeagueSeasonRankViewModel LeagueHelper::BandOf(const LeagueSeasonViewModel& season, GameLeagueRank rank) {
  const auto band = std::ranges::find(season.ranks, rank, &LeagueSeasonRankViewModel::rank);
  return band == season.ranks.end() ? LeagueSeasonRankViewModel{.rank = rank} : *band;
}

}  // namespace Varnholt
