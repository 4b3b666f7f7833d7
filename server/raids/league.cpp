/// The league, and the board of the strongest teams.
#include "server/raids/league.h"

#include "server/content/content.h"
#include "server/net/handlers.h"
#include "server/raids/islands.h"
#include "server/rewards/claims.h"

namespace Server {

namespace {

constexpr int top = 50, around = 5;  // rows of the boards
// Season 3 and a rank of value 4 make 304, which GetStanding takes apart again by division and
// remainder. Rank values must stay below this number, or they would run into the next season.
constexpr int ranksOfSeason = 100;   // room for them in the number of a claim
constexpr int mostSeasons = 10'000;  // the same in that of a letter

/// A rank of a season, as one number.
int64_t ClaimOf(int season, GameLeagueRank rank) { return int64_t(season) * ranksOfSeason + int(rank); }

/// The same whenever it is written: the store may go back to a time before that.
int64_t LetterOf(int64_t player, int season) { return -(player * mostSeasons + season); }

/// One that has begun is never left for an earlier one, wherever the clock goes.
Season LeagueNow(Call& call) {
  // The highest season seen so far is kept in the facts table. A clock that has gone back gets
  // that one, and a later season replaces it.
  const Season season = SeasonAt(call.content.leagueSeasons, call.sure);
  const int last = int(call.data.Number("SELECT value FROM facts WHERE name = 'season'").value_or(0));
  if (last > season.number) return SeasonNumbered(call.content.leagueSeasons, last);
  if (last < season.number) {
    call.data.Do("INSERT OR REPLACE INTO facts(name, value) VALUES('season', ?)", season.number);
    // Others move on through EnterSeason when they call; islanders make no calls, so they are
    // moved here, once per season.
    call.data.Do("UPDATE players SET season = ? WHERE is_islander = 1", season.number);  // they keep their stars
  }
  return season;
}

/// What a season still owes somebody who won so many stars in it. Those that all begin with owe nothing.
std::vector<GameResource> Owed(Call& call, int season, int stars) {
  std::vector<GameResource> rewards;
  if (stars <= call.content.seasonStars) return rewards;
  // Each rank that was reached pays, not just the highest, unless it was claimed during the
  // season. MergeReward gathers them in one list.
  for (const LeagueSeasonRankViewModel& band : call.content.leagueRanks)
    if (band.minStar <= stars && !ClaimedAt(call, "rank", ClaimOf(season, band.rank)))
      for (const GameResource& reward : band.rewards) MergeReward(rewards, reward);
  return rewards;
}

LeagueParticipantViewModel RowOf(Call& call, int64_t player, int rank) {
  const PlayerProfileOverview who = OverviewOf(call, player);
  const RaidCounts raids = CountRaids(call, player);
  // The star is there for certain: OverviewOf fills it from StarsOf, which returns a plain number.
  return {{}, rank, player, who.avatarId, who.nickName, *who.star, raids.won, raids.held, raids.WinRate()};
}

/// Of those who have come since the season began.
std::vector<LeagueParticipantViewModel> RowsOf(Call& call, int season, int passedOver, int count) {
  std::vector<LeagueParticipantViewModel> rows;
  // Equal stars are ordered by id, so the pages do not shift between calls and agree with the rank
  // that GetStanding counts. The rank follows from the position: after 44 rows passed over, the
  // first is 45th.
  for (Rows players = call.data.Find("SELECT id FROM players WHERE season = ? ORDER BY stars DESC, id LIMIT ? OFFSET ?",
                                     season, count, passedOver);
       players.Next();)
    rows.push_back(RowOf(call, players.Number(0), passedOver + int(rows.size()) + 1));
  return rows;
}

}  // namespace

GameLeagueRank RankOf(const Content& content, int stars) {
  GameLeagueRank rank = GameLeagueRank::Unranked;
  // The last band that was reached wins, so the content must list them by rising minStar. Below
  // the first one a player is Unranked.
  for (const LeagueSeasonRankViewModel& band : content.leagueRanks)
    if (band.minStar <= stars) rank = band.rank;
  return rank;
}

void SetStars(Call& call, int64_t player, int stars) {
  // Stars, rank and season change together: StarsOf ignores stars of another season, and
  // league_rank must match the stars.
  call.data.Do("UPDATE players SET stars = ?, league_rank = ?, season = ? WHERE id = ?", stars,
               int(RankOf(call.content, stars)), LeagueNow(call).number, player);
}

int StarsOf(Call& call, int64_t player) {
  // Somebody who has not entered the current season counts with the stars it begins with. Nothing
  // is written, so this can be asked about any player.
  return int(call.data.Number("SELECT stars FROM players WHERE id = ? AND season = ?", player, LeagueNow(call).number)
                 .value_or(call.content.seasonStars));
}

int EnterSeason(Call& call) {
  const Season season = LeagueNow(call);
  // Finds a row only if the player is still in an earlier season. SetStars below ends that state,
  // so further calls in the same season return at once.
  Rows last =
      call.data.Find("SELECT season, stars FROM players WHERE id = ? AND season < ?", call.player, season.number);
  if (!last.Next()) return StarsOf(call, call.player);
  const int ended = int(last.Number(0));
  // Must come before SetStars, which overwrites the season and stars that the debt is worked out
  // from. The letter's number is fixed by both: player 12 and season 3 give -120003.
  if (auto rewards = Owed(call, ended, int(last.Number(1))); !rewards.empty())
    LeaveNotice(call.data, call.player, {{}, LetterOf(call.player, ended), std::move(rewards), "", "NOTICE_SEASON"});
  // Claims of the season that just ended are kept, since GetStanding still reports them as claimed
  // before.
  call.data.Do("DELETE FROM claims WHERE player = ? AND what = 'rank' AND id < ?", call.player,
               ClaimOf(ended, GameLeagueRank::Unranked));  // of the seasons before that one
  SetStars(call, call.player, call.content.seasonStars);
  return call.content.seasonStars;
}

void SettleSeasons(Call& call) {
  // Season 0 means that none was noted. EnterSeason would take it for one that has ended and reset
  // the stars, so such players are put into the last known season, or the present one.
  if (!call.data.Number("SELECT 1 FROM players WHERE season = 0 LIMIT 1")) return;
  const auto last = call.data.Number("SELECT value FROM facts WHERE name = 'season'");
  call.data.Do("UPDATE players SET season = ? WHERE season = 0",
               last.value_or(SeasonAt(call.content.leagueSeasons, call.sure).number));
}

void SettleRanks(Call& call) {
  // For when the bands in the content have changed. The upper bound is exclusive, the band without
  // one is open to INT_MAX, and rows that are right already are not written.
  for (const LeagueSeasonRankViewModel& band : call.content.leagueRanks)
    call.data.Do("UPDATE players SET league_rank = ?1 WHERE stars >= ?2 AND stars < ?3 AND league_rank != ?1",
                 int(band.rank), band.minStar, band.maxStar.value_or(INT_MAX));
}

LeagueSeasonViewModel GetLeague(Call& call) {
  const Season season = LeagueNow(call);
  return {{}, season.number, season.name, season.start, season.end, call.content.leagueRanks};
}

PlayerLeagueResponse GetStanding(Call& call) {
  // Entering first puts the caller's own row into this season, without which the boards below
  // would miss it.
  const int stars = EnterSeason(call), season = LeagueNow(call).number;
  PlayerLeagueResponse standing;
  CurrentLeagueParticipantViewModel& own = standing.currentPlayer.emplace();
  // Those with more stars, and those with equal stars and a lower id, stand before the player.
  // This is the order of RowsOf, so both give the same rank.
  const auto before = call.data.Number(
      "SELECT (SELECT count(*) FROM players WHERE season = ?1 AND stars > ?2) + "
      "(SELECT count(*) FROM players WHERE season = ?1 AND stars = ?2 AND id < ?3)",
      season, stars, call.player);
  static_cast<LeagueParticipantViewModel&>(own) = RowOf(call, call.player, int(*before) + 1);
  for (const LeagueSeasonRankViewModel& band : call.content.leagueRanks) {
    // Relies on bands by rising minStar, as RankOf does.
    if (band.minStar > stars) break;
    own.participantRanks.push_back({{}, band.rank, ClaimedAt(call, "rank", ClaimOf(season, band.rank))});
  }
  for (Rows claims = call.data.Find("SELECT id FROM claims WHERE player = ? AND what = 'rank' AND id < ?", call.player,
                                    ClaimOf(season, GameLeagueRank::Unranked));
       claims.Next();)
    standing.claimedBefore.push_back(
        {{}, int(claims.Number(0) / ranksOfSeason), GameLeagueRank(claims.Number(0) % ranksOfSeason)});
  standing.topPlayerLeaderboard = RowsOf(call, season, 0, top);
  // Five rows on either side of the player: rank 20 passes over 14 and shows 15 to 25. Near the
  // top the start is held at 0, so rank 3 sees 1 to 11.
  standing.currentPlayerLeaderboard = RowsOf(call, season, std::max(own.rank - 1 - around, 0), 2 * around + 1);
  return standing;
}

void ClaimRanks(Call& call, const ReceiveRankRewardsCommand& command) {
  const int stars = EnterSeason(call), season = LeagueNow(call).number;
  // A request made for a season that has since ended must not claim in the new one; what was owed
  // then has gone out by letter.
  if (command.leagueSeasonId != season) throw Refusal(ServiceError::NotFound);
  for (GameLeagueRank rank : command.ranks) {
    auto band = std::find_if(call.content.leagueRanks.begin(), call.content.leagueRanks.end(),
                             [&](const auto& band) { return band.rank == rank; });
    // Judged by the stars of this season, as EnterSeason has just set or confirmed them.
    if (band == call.content.leagueRanks.end() || band->minStar > stars) throw Refusal("That rank is not reached yet");
    Claim(call, "rank", ClaimOf(season, rank), ServiceError::Validation);
  }
}

LeaderboardResponse GetStrongest(Call& call) {
  LeaderboardResponse board;
  // Seasons play no part here, and islanders are listed along with everybody else. Equal powers
  // are ordered by id.
  for (Rows rows = call.data.Find("SELECT id, attack_power FROM players ORDER BY attack_power DESC, id LIMIT ?", top);
       rows.Next();) {
    const PlayerProfileOverview who = OverviewOf(call, rows.Number(0));
    const int rank = int(board.topPlayerLeaderboard.size()) + 1;
    board.topPlayerLeaderboard.push_back({{}, rank, who.id, who.avatarId, who.nickName, int(rows.Number(1))});
  }
  return board;
}

}  // namespace Server
