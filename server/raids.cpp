/// Players raid each other's islands, and find out what happened while they were away.
#include "server/content.h"
#include "server/handlers.h"
#include "server/islands.h"
#include "server/profile.h"

namespace Server {

namespace {

// GetAttacks, GetDefenses and GetSouls each cut their lists at this number of rows.
constexpr int mostListed = 30;
constexpr int allStars = 3;        // of one raid, for a whole base
constexpr float metresAround = 8;  // the middle of the castle, where visitors fight

// Somebody without a row counts as having 0 stars.
int StarsOf(Call& call) {
  return int(call.data.Number("SELECT stars FROM players WHERE id = ?", call.player).value_or(0));
}

/// Others who can be raided, nearest in stars first.
std::vector<int64_t> NearestWithBase(Call& call, int count) {
  // The caller is left out, and so is whoever has not finished setting up a profile, since there
  // would be no base to fight in. Fewer than count may come back, or none.
  std::vector<int64_t> players;
  for (Rows rows = call.data.Find(
           "SELECT id FROM players WHERE id != ?1 AND EXISTS "
           "(SELECT 1 FROM profiles WHERE player = players.id AND member = 'Initialized' AND content = 'true') "
           "ORDER BY abs(stars - ?2) LIMIT ?3",
           call.player, StarsOf(call), count);
       rows.Next();)
    players.push_back(rows.Number(0));
  return players;
}

/// Somebody about as good, not the same twice in a row; else whoever comes nearest.
int64_t FindOpponent(Call& call) {
  // The window is inclusive at both ends: with 100 stars and a reach of 20, players from 80 to 120
  // qualify.
  const int64_t stars = StarsOf(call), reach = call.content.raids.reach;
  // The defender of the caller's latest raid is excluded with IS NOT rather than !=. Before a
  // first raid the subquery yields NULL, and a comparison by != with NULL would drop each
  // candidate.
  auto near = call.data.Number(
      "SELECT id FROM players WHERE id != ?1 AND stars BETWEEN ?2 AND ?3 AND id IS NOT "
      "(SELECT defender FROM raids WHERE attacker = ?1 ORDER BY number DESC LIMIT 1) AND EXISTS "
      "(SELECT 1 FROM profiles WHERE player = players.id AND member = 'Initialized' AND content = 'true') "
      "ORDER BY random() LIMIT 1",
      call.player, stars - reach, stars + reach);
  if (near) return *near;
  // Nobody within reach, or only the one just raided. This list ignores both conditions, so the
  // last opponent may come up again when nobody else is nearer.
  const std::vector<int64_t> nearest = NearestWithBase(call, 1);
  return nearest.empty() ? throw Refusal(ServiceError::UserNotFound) : nearest.front();
}

// Reads the profile member itself, the same one that the queries above test as the text 'true'.
bool HasBase(Call& call, int64_t player) { return Profile(call.data, player).Get(&VnUserProfile::initialized); }

// A raid is on record before it is fought, so that SubmitPvp can look up who the defender was
// instead of taking the attacker's word. The argument answers names an earlier raid that this one
// avenges.
Guid NewRaid(Call& call, int64_t attacker, int64_t defender, const Guid& answers = {}) {
  const Guid id = Guid::New();
  call.data.Do("INSERT INTO raids(id, attacker, defender, answers) VALUES(?, ?, ?, ?)", TextForm<Guid>::ToText(id),
               attacker, defender, TextForm<Guid>::ToText(answers));
  return id;
}
// The raiding client gets the id to submit under, and the base as it stands at this moment.
MatchMakingResponse Begin(Call& call, int64_t defender, const Guid& answers = {}) {
  return {NewRaid(call, call.player, defender, answers), OverviewOf(call, defender), FormationOf(call, defender)};
}

// Resources whose amount comes down to zero or less are left out, so the result may be shorter
// than the whole, or empty. The share may be above 1: callers multiply by the castle level.
std::vector<GameResource> Share(const std::vector<GameResource>& whole, float share) {
  std::vector<GameResource> part;
  for (const GameResource& resource : whole)
    if (GameResource one = resource.Multiply(share); one.amount > 0) part.push_back(one);
  return part;
}

// Levels are looked up in the caller's own profile, not taken from what was submitted. A hero who
// is not found there is listed at level 1, and the order of submission is kept.
std::vector<BattleHeroResultDto> WithLevels(Call& call, const std::vector<SubmitBattleHeroDto>& heroes) {
  const auto owned = Profile(call.data, call.player).Get(&VnUserProfile::heroes);
  std::vector<BattleHeroResultDto> results;
  for (const SubmitBattleHeroDto& hero : heroes) {
    auto one = std::find_if(owned.begin(), owned.end(), [&](auto& other) { return other.heroId == hero.heroId; });
    results.push_back({hero, one == owned.end() ? 1 : one->level});
  }
  return results;
}

/// What the defender reads about it, and the souls that the fallen left there.
void Report(Call& call, int64_t attacker, int64_t defender, PlayerDefenseBattleResponse report) {
  // The caller must have set matchId, status and heroes by now, as the row to update, the rewards
  // and the souls depend on them. The report is taken by value because the attacker, both powers
  // and the rewards are filled in here.
  const PlayerFormation formation = FormationOf(call, defender);
  const RaidRules& rules = call.content.raids;
  const std::string match = TextForm<Guid>::ToText(report.matchId);
  report.attacker = OverviewOf(call, attacker);
  report.attackPower = AttackPower(call, attacker);
  // Measured on the formation as it is now, which need not be the one the attacker saw at the
  // start.
  report.defendPower = DefencePower(call, formation);
  // The status is told from the attacker's side: LOSE means that the base held, and this earns the
  // defender a reward multiplied by the castle level.
  if (report.status == GameMatchStatus::LOSE)
    report.defenderRewards = Share(rules.defended, float(formation.castleLevel));
  // Status and report are written together. The lists read rows with a status other than 0 and
  // parse their report, so neither may be set without the other.
  call.data.Do("UPDATE raids SET status = ?, report = ? WHERE id = ?", int(report.status), ToJson(report), match);
  for (const BattleHeroResultDto& hero : report.heroes) {
    if (!hero.dead) continue;
    DefenderCollectedHeroSoulViewModel soul{{}, report.matchId, hero.heroId, rules.souls, hero.position};
    // The row belongs to the defender, who collects it through ClaimSouls. A soul whose id is
    // already stored stays as it was.
    call.data.Do("INSERT OR IGNORE INTO souls(id, player, content) VALUES(?, ?, ?)", soul.Id(), defender, ToJson(soul));
  }
}

/// A raid that nobody watches: the stronger side mostly wins.
void Visit(Call& call, DateTime when) {
  // The inner query keeps the five islanders nearest in stars, the outer one shuffles them, so
  // that it is not the same neighbour who comes each time.
  const int64_t islander = *call.data.Number(
      "SELECT id FROM (SELECT id FROM players WHERE is_islander ORDER BY abs(stars - ?) LIMIT 5) ORDER BY random()",
      StarsOf(call));
  const PlayerFormation formation = FormationOf(call, call.player);
  const int64_t attack = AttackPower(call, islander), defence = DefencePower(call, formation);
  // The added 1 and 2 avoid a division by zero and make two sides without any power equal, at 1/2.
  // With an attack of 300 and a defence of 100 the base holds with a chance of 101/402, about a
  // quarter.
  const bool isHeld = call.random.Chance(float(defence + 1) / float(attack + defence + 2));

  PlayerDefenseBattleResponse report;
  report.matchId = NewRaid(call, islander, call.player);
  report.createdAt = when;
  // Again from the attacker's side, so a base that held is a LOSE.
  report.status = isHeld ? GameMatchStatus::LOSE : GameMatchStatus::WIN;
  // The two ranges meet at 0.6, so a lost raid does not show more destruction than a won one.
  report.completePercentage = isHeld ? call.random.Float(0, 0.6f) : call.random.Float(0.6f, 1);
  // The defender keeps the stars that the attacker did not earn: 0.5 gives int(1.5) = 1 to the
  // attacker and leaves 2, while 0.9 gives 2 and leaves 1.
  report.defenderStar = allStars - int(report.completePercentage * allStars);
  for (int hero = 1; hero <= allStars; ++hero) {
    // Nobody survives a raid that was held off. Each dead hero leaves a soul when Report runs, so
    // this also decides how many souls the player finds.
    const bool isDead = isHeld || call.random.Chance(0.3f);
    // A base without a castle module has its visitors placed around the default position.
    const SerializedVector2 castle =
        formation.castle ? SerializedVector2(formation.castle->x, formation.castle->y) : SerializedVector2();
    // The disc is flat: its y becomes the z of the hero's position below, and the height is 0.
    const Vec2 place = Vec2(castle) + call.random.InDisc() * metresAround;
    // Visitors are given the castle level of the base they visit as their own level.
    report.heroes.push_back({{{}, hero, isDead ? 0 : 0.5f, isDead, {place.x, 0, place.y}}, formation.castleLevel});
  }
  Report(call, islander, call.player, std::move(report));
}

/// Islanders come by while a player is away.
void CatchUpVisits(Call& call) {
  const RaidRules& rules = call.content.raids;
  const int64_t pause = TimeSpan::FromHours(rules.hoursBetweenVisits).ticks, now = call.now.Ticks();
  // 0 stands for a player whose visits have not been counted yet.
  const int64_t last = call.data.Number("SELECT visited FROM players WHERE id = ?", call.player).value_or(0);
  // The stored time stays untouched here, so that short absences add up to a whole pause. It also
  // returns when the clock stands before the stored time.
  if (last && now - last < pause) return;
  // Stamped before the visits, and also for players without a base, so time spent without one does
  // not bring raids later. What remains beyond whole pauses is dropped.
  call.data.Do("UPDATE players SET visited = ? WHERE id = ?", now, call.player);
  // The first call merely starts the clock.
  if (!last || !HasBase(call, call.player)) return;
  // Counts down, so the oldest visit is recorded first, each in the middle of its pause. With a
  // pause of 4 hours and 9 hours away there are two, dated 6 and 2 hours ago, if mostVisits allows
  // as many.
  for (int64_t visit = std::min<int64_t>((now - last) / pause, rules.mostVisits); visit > 0; --visit)
    Visit(call, call.now - TimeSpan{visit * pause - pause / 2});
}

}  // namespace

SubmitBattleResultResponse SubmitPve(Call&, const SubmitPveBattleResultCommand&) { return {}; }

MatchMakingResponse StartPvp(Call& call) { return Begin(call, FindOpponent(call)); }

MatchMakingResponse StartPvpWithUser(Call& call, const StartPvpWithUserCommand& command) {
  // The id first: anybody can call themselves "25".
  auto defender =
      call.data.Number("SELECT id FROM players WHERE id = ? AND id != ?", command.id.value_or(0), call.player);
  if (!defender)
    defender = call.data.Number(
        "SELECT player FROM profiles AS named WHERE member = 'NickName' AND content = ? AND player != ? AND EXISTS "
        "(SELECT 1 FROM profiles WHERE player = named.player AND member = 'Initialized' AND content = 'true') LIMIT 1",
        ToJson(command.nickName), call.player);
  // The name query has tested for a base already; this matters for a player found by id.
  if (!defender || !HasBase(call, *defender)) throw Refusal(ServiceError::UserNotFound);
  // The raid to avenge is stored with the new one, and SubmitPvp marks it once this one is over.
  return Begin(call, *defender, command.revengeMatchId);
}

SubmitBattleResultResponse SubmitPvp(Call& call, const SubmitBattleResultCommand& command) {
  // Checked before anything is read or written, because each hero ends up in the stored report and
  // may add a soul.
  ExpectAtMost(command.heroes.size(), mostRaiders);
  // The raid must be the caller's own and still open. Report stores the outcome as its status, so
  // a second submission of the same raid is refused and pays nothing.
  Rows raid = call.data.Find("SELECT defender, answers FROM raids WHERE id = ? AND attacker = ? AND status = 0",
                             call.part, call.player);
  // Other statuses do not end a raid. QUIT is accepted, but recorded as LOSE further down.
  const bool isOver = command.status == GameMatchStatus::WIN || command.status == GameMatchStatus::LOSE ||
                      command.status == GameMatchStatus::QUIT;
  if (!raid.Next() || !isOver) throw Refusal(ServiceError::NotFound);
  const int64_t defender = raid.Number(0);
  const bool isWon = command.status == GameMatchStatus::WIN;
  // Clamped because the spoils, the stars and the stored report are derived from it.
  const float share = std::clamp(command.completePercentage, 0.0f, 1.0f);
  // Whole thirds count: 0.7 gives int(2.1) = 2 stars. A win gives at least 1, even at 0.2, where
  // the share alone would give 0.
  const int stars = std::max(int(share * allStars), int(isWon));

  PlayerDefenseBattleResponse report;
  TextForm<Guid>::FromText(report.matchId, call.part);
  report.status = isWon ? GameMatchStatus::WIN : GameMatchStatus::LOSE;
  report.heroes = WithLevels(call, command.heroes);
  report.defenderStar = allStars - stars;
  report.completePercentage = share;
  report.createdAt = call.now;
  Report(call, call.player, defender, std::move(report));
  // The condition on defender lets a player mark only raids that were made on them. It does not
  // ask for a win: a revenge that failed also counts as taken.
  call.data.Do("UPDATE raids SET is_revenged = 1 WHERE id = ? AND defender = ?", raid.Text(1), call.player);

  const int castleLevel = FormationOf(call, defender).castleLevel;
  // The spoils grow with both factors: half of a base with castle level 4 yields 0.5 * 4 = 2 times
  // the listed amounts.
  SubmitBattleResultResponse answer{{}, Share(call.content.raids.spoils, share * float(castleLevel)), stars};
  // League points come with a win only, in a fixed amount that does not depend on the share.
  if (isWon)
    answer.rewards.push_back({ItemCategory::Currency, int(CurrencyType::LeaguePoint), call.content.raids.stars});
  return answer;
}

std::vector<GetPlayerBattleReponseItem> GetOpponents(Call& call) {
  constexpr int count = 10;
  std::vector<GetPlayerBattleReponseItem> opponents;
  // The ids are gathered before the loop starts, so the lookups for each row run after that query
  // is done.
  for (int64_t player : NearestWithBase(call, count)) {
    const PlayerProfileOverview who = OverviewOf(call, player);
    const RaidCounts raids = CountRaids(call, who.id);
    opponents.push_back({{}, who.id, who.nickName, who.avatarId, who.star, raids.won, raids.held});
  }
  return opponents;
}

std::vector<PlayerAttackPvpBattleRecord> GetAttacks(Call& call) {
  std::vector<PlayerAttackPvpBattleRecord> attacks;
  for (Rows rows = call.data.Find(
           "SELECT defender, report FROM raids WHERE attacker = ? AND status != 0 ORDER BY number DESC LIMIT ?",
           call.player, mostListed);
       rows.Next();) {
    const auto report = FromJson<PlayerDefenseBattleResponse>(rows.Text(1));
    // Time, heroes and stars are those of the stored report, but the defender is shown as they are
    // today.
    attacks.push_back({{},
                       report.matchId,
                       report.createdAt,
                       report.status,
                       OverviewOf(call, rows.Number(0)),
                       report.heroes,
                       report.defenderStar});
  }
  return attacks;
}

std::vector<PlayerDefenseBattleResponse> GetDefenses(Call& call) {
  // Visits due since the last look are made up first, so that they are already in the list below.
  CatchUpVisits(call);
  std::vector<PlayerDefenseBattleResponse> defenses;
  for (Rows rows = call.data.Find("SELECT report, is_claimed, is_revenged, attacker FROM raids WHERE defender = ? AND "
                                  "status != 0 ORDER BY number DESC LIMIT ?",
                                  call.player, mostListed);
       rows.Next();) {
    auto& one = defenses.emplace_back(FromJson<PlayerDefenseBattleResponse>(rows.Text(0)));
    // These flags come from columns because they change after the report was written; its JSON is
    // not rewritten for them.
    one.isReceivedRewards = rows.Number(1) != 0;
    one.isRevenged = rows.Number(2) != 0;
    one.revengeable = HasBase(call, rows.Number(3));  // an attacker who is gone has none
  }
  return defenses;
}

void ClaimDefenses(Call& call, const SetBattleClaimedCommand& command) {
  // Raids on other players are passed over silently, and claiming the same one again changes
  // nothing.
  for (const Guid& match : command.matchIds)
    call.data.Do("UPDATE raids SET is_claimed = 1 WHERE id = ? AND defender = ?", TextForm<Guid>::ToText(match),
                 call.player);
}

std::vector<DefenderCollectedHeroSoulViewModel> GetSouls(Call& call) {
  // The visits leave souls behind, so they have to happen before the souls are read.
  CatchUpVisits(call);
  std::vector<DefenderCollectedHeroSoulViewModel> souls;
  for (Rows rows = call.data.Find("SELECT content FROM souls WHERE player = ? LIMIT ?", call.player, mostListed);
       rows.Next();)
    souls.push_back(FromJson<DefenderCollectedHeroSoulViewModel>(rows.Text(0)));
  return souls;
}

void ClaimSouls(Call& call, const ClaimDefenderCollectedSoulsCommand& command) {
  // Deleting is the claim, and the number of deleted rows tells whether there was one. An unknown
  // id, somebody else's, or the same id twice in one command is refused.
  for (const std::string& id : command.soulIds)
    if (call.data.Do("DELETE FROM souls WHERE player = ? AND id = ?", call.player, id) == 0)
      throw Refusal(ServiceError::NotFound);
}

}  // namespace Server
