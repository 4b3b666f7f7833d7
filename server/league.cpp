/// The league, and the board of the strongest teams.
#include "server/league.h"

#include "server/claims.h"
#include "server/content.h"
#include "server/handlers.h"
#include "server/islands.h"

namespace Server {

namespace {

constexpr int top = 50, around = 5;  // rows of the boards

/// A rank of a season, as one number.
int64_t ClaimOf(int season, GameLeagueRank rank) { return season * 100 + int(rank); }

// The rank comes from the caller, who knows how many players stand before this one.
LeagueParticipantViewModel RowOf(Call& call, int64_t player, int rank) {
  const PlayerProfileOverview who = OverviewOf(call, player);
  const RaidCounts raids = CountRaids(call, player);
  return {{}, rank, player, who.avatarId, who.nickName, *who.star, raids.won, raids.held, raids.WinRate()};
}

std::vector<LeagueParticipantViewModel> RowsOf(Call& call, int passedOver, int count) {
  std::vector<LeagueParticipantViewModel> rows;
  // Equal stars are ordered by id, so that pages don't overlap and the ranks agree with the count
  // in GetStanding. With 14 passed over, the first row has rank 15.
  for (Rows players =
           call.data.Find("SELECT id FROM players ORDER BY stars DESC, id LIMIT ? OFFSET ?", count, passedOver);
       players.Next();)
    rows.push_back(RowOf(call, players.Number(0), passedOver + int(rows.size()) + 1));
  return rows;
}

}  // namespace

GameLeagueRank RankOf(const Content& content, int stars) {
  // The last band reached wins, so the bands must be sorted by rising minStar. With bands from 0,
  // 100 and 200, 150 stars give the second; fewer stars than the first band asks for leave
  // Unranked.
  GameLeagueRank rank = GameLeagueRank::Unranked;
  for (const LeagueSeasonRankViewModel& band : content.leagueRanks)
    if (band.minStar <= stars) rank = band.rank;
  return rank;
}

// Stars and rank change in one statement, so the stored rank doesn't fall behind.
void SetStars(Call& call, int64_t player, int stars) {
  call.data.Do("UPDATE players SET stars = ?, league_rank = ? WHERE id = ?", stars, int(RankOf(call.content, stars)),
               player);
}

void KeepSeason(Call& call) {
  // The number of the last season seen is kept in the database, so stars are set back once per
  // season, however often this is called. If several seasons went by in between, that is still a
  // single reset.
  const int season = SeasonAt(call.content.leagueSeasons, call.now).number;
  const auto last = call.data.Number("SELECT value FROM facts WHERE name = 'season'");
  if (last == season) return;
  call.data.Do("INSERT OR REPLACE INTO facts(name, value) VALUES('season', ?)", season);
  if (!last) return;  // a store from before seasons ended, or a new one
  const int stars = call.content.seasonStars;
  // Islanders keep the stars that SettleIslanders gave them.
  call.data.Do("UPDATE players SET stars = ?, league_rank = ? WHERE is_islander = 0", stars,
               int(RankOf(call.content, stars)));
}

void SettleRanks(Call& call) {
  // Brings stored ranks in line with the bands, and leaves alone rows that are right already. The
  // upper limit is not part of a band: one from 100 to 200 takes 199 stars, and 200 belongs to the
  // next.
  for (const LeagueSeasonRankViewModel& band : call.content.leagueRanks)
    call.data.Do("UPDATE players SET league_rank = ?1 WHERE stars >= ?2 AND stars < ?3 AND league_rank != ?1",
                 int(band.rank), band.minStar, band.maxStar.value_or(INT_MAX));
}

LeagueSeasonViewModel GetLeague(Call& call) {
  const Season season = SeasonAt(call.content.leagueSeasons, call.now);
  return {{}, season.number, season.name, season.start, season.end, call.content.leagueRanks};
}

PlayerLeagueResponse GetStanding(Call& call) {
  PlayerLeagueResponse standing;
  CurrentLeagueParticipantViewModel& own = standing.currentPlayer.emplace();
  const int stars = *OverviewOf(call, call.player).star;
  // Counts who stands ahead by the same order as RowsOf. With four players above and two with
  // equal stars but smaller ids, 6 are before, and the rank is 7.
  const auto before = call.data.Number(
      "SELECT (SELECT count(*) FROM players WHERE stars > ?1) + "
      "(SELECT count(*) FROM players WHERE stars = ?1 AND id < ?2)",
      stars, call.player);
  // Fills the part shared with the rows of the boards; participantRanks is added below.
  static_cast<LeagueParticipantViewModel&>(own) = RowOf(call, call.player, int(*before) + 1);
  const int season = SeasonAt(call.content.leagueSeasons, call.now).number;
  for (const LeagueSeasonRankViewModel& band : call.content.leagueRanks) {
    // Like RankOf, this needs the bands sorted by rising minStar: the first one out of reach ends
    // the list.
    if (band.minStar > stars) break;
    own.participantRanks.push_back({{}, band.rank, ClaimedAt(call, "rank", ClaimOf(season, band.rank))});
  }
  standing.topPlayerLeaderboard = RowsOf(call, 0, top);
  // Up to five rows on either side of the player. Rank 20 passes over 14 and shows 15 to 25; rank
  // 3 can't pass over fewer than none and shows 1 to 11.
  standing.currentPlayerLeaderboard = RowsOf(call, std::max(own.rank - 1 - around, 0), 2 * around + 1);
  return standing;
}

void ClaimRanks(Call& call, const ReceiveRankRewardsCommand& command) {
  const int season = SeasonAt(call.content.leagueSeasons, call.now).number;
  const int stars = *OverviewOf(call, call.player).star;
  // Ranks can be claimed in the season that runs now, by the stars held now; an earlier season is
  // refused.
  if (command.leagueSeasonId != season) throw Refusal(ServiceError::NotFound);
  for (GameLeagueRank rank : command.ranks) {
    auto band = std::find_if(call.content.leagueRanks.begin(), call.content.leagueRanks.end(),
                             [&](const auto& band) { return band.rank == rank; });
    if (band == call.content.leagueRanks.end() || band->minStar > stars) throw Refusal("That rank is not reached yet");
    // Rank 4 of season 3 is claimed as 304, so the same rank is free again in season 4. This needs
    // ranks below 100.
    Claim(call, "rank", ClaimOf(season, rank), ServiceError::Validation);
  }
}

LeaderboardResponse GetStrongest(Call& call) {
  LeaderboardResponse board;
  for (Rows rows = call.data.Find("SELECT id, attack_power FROM players ORDER BY attack_power DESC, id LIMIT ?", top);
       rows.Next();) {
    const PlayerProfileOverview who = OverviewOf(call, rows.Number(0));
    // Equal powers still get ranks of their own, the smaller id first.
    const int rank = int(board.topPlayerLeaderboard.size()) + 1;
    board.topPlayerLeaderboard.push_back({{}, rank, who.id, who.avatarId, who.nickName, int(rows.Number(1))});
  }
  return board;
}

}  // namespace Server
