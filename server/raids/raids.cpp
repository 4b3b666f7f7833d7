/// Players raid each other's islands, and find out what happened while they were away.
#include "game/backend/http/refusals.h"
#include "game/data/profile/league_records.h"
#include "game/data/tables/chest_rolls.h"
#include "server/content/content.h"
#include "server/net/allowances.h"
#include "server/net/handlers.h"
#include "server/players/profile.h"
#include "server/raids/islands.h"
#include "server/raids/league.h"
#include "server/raids/old_raids.h"

namespace Server {

namespace {

constexpr int mostListed = 30;
constexpr int allStars = 3;        // of one raid, for a whole base
constexpr float metresAround = 8;  // the middle of the castle, where visitors fight
constexpr int keptApart = 5;       // others between two raids on the same base
constexpr float asStrong = 0.1f;   // a share by which two may differ
constexpr int lookedAt = 8;        // old raids, for each new one

/// Whom a player of that strength might raid: of the ranks around theirs, and islanders of any rank. The nearest come
/// first, and of those who are about as near, whoever was left alone for longest.
std::vector<int64_t> LookForBases(Call& call, size_t count) {
  const auto own = float(AttackPower(call, call.player));
  const auto power = int64_t(own * call.random.Float(1 - asStrong / 2, 1 + asStrong / 2));
  std::vector<std::array<int64_t, 3>> found;  // how far from that strength, the last raid there, and who
  auto add = [&](Rows bases) {
    while (bases.Next())
      if (const int64_t player = bases.Number(0); player != call.player)
        found.push_back({int64_t(float(std::abs(bases.Number(1) - power)) / std::max(own * asStrong, 1.0f)),
                         bases.Number(2), player});
  };
  const auto most = int64_t(count) + 1;  // the player may be among them
  const GameLeagueTier tier = LeagueHelper::GetTier(RankOf(call.content, EnterSeason(call)));
  for (GameLeagueRank rank : LeagueHelper::GetMatchmakingRankForTier(tier)) {
    add(
        call.data.Find("SELECT id, base_power, last_raid FROM players WHERE league_rank = ? AND base_power >= ? "
                       "ORDER BY base_power, last_raid LIMIT ?",
                       int(rank), power, most));
    add(call.data.Find(
        "SELECT id, base_power, last_raid FROM players WHERE league_rank = ? AND base_power < ? AND base_power >= 0 "
        "ORDER BY base_power DESC, last_raid LIMIT ?",
        int(rank), power, most));
  }
  add(
      call.data.Find("SELECT id, base_power, last_raid FROM players WHERE is_islander = 1 AND base_power >= 0 "
                     "ORDER BY abs(base_power - ?), last_raid LIMIT ?",
                     power, most));
  std::ranges::sort(found);
  std::vector<int64_t> players;
  for (const auto& [distance, lastRaid, player] : found)
    if (players.size() < count && !std::ranges::count(players, player)) players.push_back(player);
  return players;
}

/// In stores from before bases were judged, some are now: those that turn out not to be any are not found again.
std::vector<int64_t> FindBases(Call& call, size_t count) {
  for (;;) {
    std::vector<int64_t> players = LookForBases(call, count);
    if (std::erase_if(players, [&](int64_t player) { return !HasBase(call, player); }) == 0) return players;
  }
}

std::vector<int64_t> LastOpponents(Call& call) {
  std::vector<int64_t> players;
  for (Rows rows = call.data.Find("SELECT defender FROM raids WHERE attacker = ? ORDER BY number DESC LIMIT ?",
                                  call.player, keptApart);
       rows.Next();)
    players.push_back(rows.Number(0));
  return players;
}

int64_t FindOpponent(Call& call) {
  const std::vector<int64_t> last = LastOpponents(call);
  std::vector<int64_t> bases = LookForBases(call, keptApart + 1);
  if (bases.empty()) throw Refusal(ServiceError::UserNotFound);
  std::ranges::stable_partition(bases, [&](int64_t player) { return !std::ranges::count(last, player); });
  for (int64_t player : bases)
    if (HasBase(call, player)) return player;
  return FindOpponent(call);  // those aren't found again
}

// ---- what keeps scripts from raiding without end

/// Tickets lie in the wallet, where nobody sees how each of them was spent. But nobody gets more than that in a day.
void ExpectTicket(Call& call) {
  if (call.data.Number("SELECT raids_today FROM players WHERE id = ? AND raid_day = ?", call.player,
                       call.now.Date().Ticks()) >= call.content.raids.mostADay)
    throw Refusal(ServiceError("No ticket is left today", ServiceError::Validation.code), noTicket);
}

/// With the result: whoever looks for somebody else, or whose battle doesn't load, keeps the ticket.
void TakeTicket(Call& call) {
  ExpectTicket(call);
  call.data.Do("UPDATE players SET raids_today = iif(raid_day = ?1, raids_today, 0) + 1, raid_day = ?1 WHERE id = ?2",
               call.now.Date().Ticks(), call.player);
}

void ExpectFight(Call& call, const SubmitBattleResultCommand& command, int64_t begun) {
  const bool isWon = command.status == GameMatchStatus::WIN;
  if (isWon && command.heroes.empty()) throw Refusal("Nobody has fought");
  const double seconds = TimeSpan{call.now.Ticks() - begun}.TotalSeconds();  // none when the clock was set back
  if (seconds >= 0 && seconds < call.content.raids.shortest * (isWon ? 1 : command.completePercentage))
    throw Refusal("No raid is that short");
  // In earlier stores nobody knew when one had begun.
  if (isWon && call.data.Number("SELECT 1 FROM raids WHERE attacker = ? AND status = ? AND begun > 0 AND "
                                "abs(begun - ?) < ? LIMIT 1",
                                call.player, int(command.status), begun,
                                TimeSpan::FromSeconds(call.content.raids.shortest).ticks))
    throw Refusal("Nobody fights two raids at once");
}

// ---- raids

/// By the raid that it answers. It can't be avenged in turn: two players would raid each other for ever, without a
/// ticket.
bool WasRevenge(const std::string& answers) { return !answers.empty() && answers != TextForm<Guid>::ToText({}); }

Guid NewRaid(Call& call, int64_t attacker, int64_t defender, const PlayerFormation& base, const Guid& answers = {}) {
  const Guid id = Guid::New();
  call.data.Do("INSERT INTO raids(id, attacker, defender, answers, base, begun) VALUES(?, ?, ?, ?, ?, ?)",
               TextForm<Guid>::ToText(id), attacker, defender, TextForm<Guid>::ToText(answers), ToJson(base),
               call.now.Ticks());
  call.data.Do("UPDATE players SET last_raid = ? WHERE id = ?", call.data.LastId(), defender);
  ForgetRaids(call.data, lookedAt);
  return id;
}

MatchMakingResponse Begin(Call& call, int64_t defender, const Guid& answers = {}) {
  call.data.Do(
      "UPDATE raids SET base = '' WHERE status = 0 AND number = (SELECT max(number) FROM raids WHERE attacker = ?)",
      call.player);  // those before it have lost theirs
  const PlayerFormation base = FormationOf(call, defender);
  return {NewRaid(call, call.player, defender, base, answers), OverviewOf(call, defender), base};
}

std::vector<GameResource> Share(const std::vector<GameResource>& whole, float share) {
  std::vector<GameResource> part;
  for (const GameResource& resource : whole)
    if (GameResource one = resource.Multiply(share); one.amount > 0) part.push_back(one);
  return part;
}

/// All of them the attacker's own.
std::vector<BattleHeroResultDto> WithLevels(Call& call, const std::vector<SubmitBattleHeroDto>& heroes) {
  const auto owned = Profile(call.data, call.player).Get(&VnUserProfile::heroes);
  std::vector<BattleHeroResultDto> results;
  for (const SubmitBattleHeroDto& hero : heroes) {
    auto one = std::ranges::find(owned, hero.heroId, &PlayerHeroViewModel::heroId);
    if (one == owned.end()) throw Refusal("That hero belongs to somebody else");
    if (std::ranges::count(heroes, hero.heroId, &SubmitBattleHeroDto::heroId) > 1)
      throw Refusal("A hero fights once in a raid");
    results.push_back({hero, one->level});
  }
  return results;
}

/// Every building of a base drops so many at most.
int MostChests(const Content& content, const PlayerFormation& base) {
  int most = 0;
  for (const GameMatchDropChestByBuildingLevelConfig& row : content.chestsOfBuildings)
    if (row.level <= base.castleLevel) most = row.maxDropChest;
  return most * int(base.buildings.size());
}

/// Those that are too many stay shut: phones with older tables find more in each building.
std::vector<GameResource> OpenChests(Call& call, const Map<int, int>& received, const PlayerFormation& base) {
  std::vector<ChestItemDropRate> chests;
  const int most = MostChests(call.content, base);
  for (const auto& [id, count] : received) {
    const ChestItemDropRate* chest = call.content.FindRaidChest(id);
    if (!chest || count < 0) throw Refusal("That base has no such chests");
    chests.insert(chests.end(), size_t(std::min(count, most - int(chests.size()))), *chest);
  }
  return call.content.AtCastle(base.castleLevel, ChestRolls::Open(chests, -1, call.random, call.random));
}

/// The souls that the fallen left on the base, which holds as many as its owner can be shown.
void LeaveSouls(Call& call, int64_t defender, const PlayerDefenseBattleResponse& report, const PlayerFormation& base) {
  const GameResource left{.id = int(CurrencyType::Soul), .amount = call.content.raids.souls};
  const int amount = call.content.AtCastle(base.castleLevel, {left}).front().amount;
  for (const BattleHeroResultDto& hero : report.heroes) {
    const auto place = hero.dead ? GroundNear(call.content, base, hero.position) : std::nullopt;
    if (!place) continue;
    DefenderCollectedHeroSoulViewModel soul{{}, report.matchId, hero.heroId, amount, *place};
    call.data.Do(
        "INSERT OR IGNORE INTO souls(id, player, content) SELECT ?1, ?2, ?3 "
        "WHERE (SELECT count(*) FROM souls WHERE player = ?2) < ?4",
        soul.Id(), defender, ToJson(soul), mostListed);
  }
}

/// What the defender reads about it.
void Report(Call& call, int64_t attacker, int64_t defender, PlayerDefenseBattleResponse report,
            const PlayerFormation& base) {
  report.attacker = OverviewOf(call, attacker);
  report.attackPower = AttackPower(call, attacker);
  report.defendPower = DefencePower(call, base);
  if (report.status == GameMatchStatus::LOSE &&
      call.allowances.Take(Allowance::PaidDefences, std::to_string(defender), call.now))
    report.defenderRewards = call.content.AtCastle(base.castleLevel, call.content.raids.defended);
  call.data.Do("UPDATE raids SET status = ?, report = ?, base = '' WHERE id = ?", int(report.status), ToJson(report),
               TextForm<Guid>::ToText(report.matchId));
  const int isWon = report.status == GameMatchStatus::WIN;
  call.data.Do("UPDATE players SET raids_won = raids_won + ?1, raids_lost = raids_lost + 1 - ?1 WHERE id = ?2", isWon,
               attacker);
  call.data.Do("UPDATE players SET raids_held = raids_held + 1 - ? WHERE id = ?", isWon, defender);
  LeaveSouls(call, defender, report, base);
}

/// A raid that nobody watches: the stronger side mostly wins.
void Visit(Call& call, DateTime when) {
  const PlayerFormation base = FormationOf(call, call.player);
  const int64_t defence = DefencePower(call, base);
  // Of those who have heroes: bots only stand there.
  const int64_t islander = *call.data.Number(
      "SELECT id FROM (SELECT id FROM players WHERE is_islander = 1 AND id NOT IN (SELECT player FROM bots) "
      "ORDER BY abs(attack_power - ?) LIMIT 5) ORDER BY random()",
      defence);
  const bool isHeld = call.random.Chance(float(defence + 1) / float(AttackPower(call, islander) + defence + 2));

  PlayerDefenseBattleResponse report;
  report.matchId = NewRaid(call, islander, call.player, base);
  report.createdAt = when;
  report.status = isHeld ? GameMatchStatus::LOSE : GameMatchStatus::WIN;
  report.completePercentage = isHeld ? call.random.Float(0, 0.6f) : 1;
  report.defenderStar = allStars - int(report.completePercentage * allStars);
  const SerializedVector2 castle =
      base.castle ? SerializedVector2(base.castle->x, base.castle->y) : SerializedVector2();
  for (const PlayerHeroViewModel& hero : Profile(call.data, islander).Get(&VnUserProfile::heroes)) {
    const bool isDead = isHeld || call.random.Chance(0.3f);
    const Vec2 place = Vec2(castle) + call.random.InDisc() * metresAround;
    report.heroes.push_back({{{}, hero.heroId, isDead ? 0 : 0.5f, isDead, {place.x, 0, place.y}}, hero.level});
  }
  Report(call, islander, call.player, std::move(report), base);
}

/// Islanders come by while a player is away.
void CatchUpVisits(Call& call) {
  const RaidRules& rules = call.content.raids;
  const int64_t pause = TimeSpan::FromHours(rules.hoursBetweenVisits).ticks, now = call.now.Ticks();
  const int64_t last = call.data.Number("SELECT visited FROM players WHERE id = ?", call.player).value_or(0);
  if (last && last <= now && now - last < pause) return;  // a wrong clock may have said more
  call.data.Do("UPDATE players SET visited = ? WHERE id = ?", now, call.player);
  if (!last || !HasBase(call, call.player)) return;
  for (int64_t visit = std::min<int64_t>((now - last) / pause, rules.mostVisits); visit > 0; --visit)
    Visit(call, call.now - TimeSpan{visit * pause - pause / 2});
}

}  // namespace

SubmitBattleResultResponse SubmitPve(Call&, const SubmitPveBattleResultCommand&) { return {}; }

MatchMakingResponse StartPvp(Call& call) {
  ExpectTicket(call);
  return Begin(call, FindOpponent(call));
}

/// Each raid is avenged once, by whom it hit, on whom it came from. Its attacker may try again, which is no revenge.
static bool IsRevenge(Call& call, const Guid& match, int64_t opponent) {
  if (match == Guid()) return false;
  Rows raid = call.data.Find("SELECT attacker, defender, is_revenged, answers FROM raids WHERE id = ? AND status != 0",
                             TextForm<Guid>::ToText(match));
  const bool isRaid = raid.Next(), isRevenge = isRaid && raid.Number(0) == opponent && raid.Number(1) == call.player;
  const bool isAgain = isRaid && raid.Number(0) == call.player && raid.Number(1) == opponent;
  if (!isAgain && (!isRevenge || raid.Number(2) || WasRevenge(raid.Text(3))))
    throw Refusal("That raid can't be avenged");
  return isRevenge;
}

static int64_t FindDefender(Call& call, const StartPvpWithUserCommand& command) {
  // The id first: anybody can call themselves "25".
  if (command.id && *command.id != call.player && HasBase(call, *command.id)) return *command.id;
  while (auto player = call.data.Number("SELECT player FROM profiles JOIN players ON id = player WHERE "
                                        "member = 'NickName' AND content = ? AND id != ? AND base_power >= 0 LIMIT 1",
                                        ToJson(command.nickName), call.player))
    if (HasBase(call, *player)) return *player;  // else it isn't found again
  throw Refusal(ServiceError::UserNotFound);
}

MatchMakingResponse StartPvpWithUser(Call& call, const StartPvpWithUserCommand& command) {
  const int64_t defender = FindDefender(call, command);
  if (IsRevenge(call, command.revengeMatchId, defender)) return Begin(call, defender, command.revengeMatchId);
  ExpectTicket(call);
  return Begin(call, defender);
}

/// What it brings. The league's points are told with the rest, and counted here.
static SubmitBattleResultResponse Pay(Call& call, const SubmitBattleResultCommand& command,
                                      const PlayerFormation& base) {
  const RaidRules& rules = call.content.raids;
  std::vector<GameResource> rewards =
      Share(call.content.AtCastle(base.castleLevel, rules.spoils), command.completePercentage);
  for (const GameResource& found : OpenChests(call, command.receivedChests, base)) MergeReward(rewards, found);
  if (command.status == GameMatchStatus::WIN) {
    SetStars(call, call.player, Holdable(int64_t(EnterSeason(call)) + rules.stars));
    rewards.push_back({ItemCategory::Currency, int(CurrencyType::LeaguePoint), rules.stars});
  }
  return {{}, std::move(rewards), EnterSeason(call)};
}

static bool IsResult(const SubmitBattleResultCommand& command) {
  constexpr float roundedUp = 1.001f;  // the game adds up blows
  return (command.status == GameMatchStatus::WIN || command.status == GameMatchStatus::LOSE ||
          command.status == GameMatchStatus::QUIT) &&
         command.completePercentage >= 0 && command.completePercentage <= roundedUp;
}

/// Of the latest phone only, as claims are: a result is noted until it is paid, and the note goes along to the next
/// one.
Json SubmitPvp(Call& call, const SubmitBattleResultCommand& sent) {
  ExpectLatestPhone(call);
  Rows raid =
      call.data.Find("SELECT defender, answers, base, answer, status, begun FROM raids WHERE id = ? AND attacker = ?",
                     call.part, call.player);
  if (!raid.Next()) throw Refusal(ServiceError::NotFound);
  if (std::string answer = raid.Text(3); !answer.empty()) return {std::move(answer)};  // it was lost on its way
  if (raid.Number(4)) throw Refusal(ServiceError::NotFound);
  ExpectAtMost(sent.heroes.size(), mostRaiders);
  if (!IsResult(sent)) throw Refusal("No raid ends like that");
  ExpectFight(call, sent, raid.Number(5));

  SubmitBattleResultCommand command = sent;
  command.completePercentage = std::min(sent.completePercentage, 1.0f);
  const int64_t defender = raid.Number(0);
  const std::string base = raid.Text(2);
  const PlayerFormation formation = base.empty() ? FormationOf(call, defender) : FromJson<PlayerFormation>(base);
  const bool isWon = command.status == GameMatchStatus::WIN;
  const int stars = std::max(int(command.completePercentage * allStars), int(isWon));

  PlayerDefenseBattleResponse report;
  TextForm<Guid>::FromText(report.matchId, call.part);
  report.status = isWon ? GameMatchStatus::WIN : GameMatchStatus::LOSE;
  report.heroes = WithLevels(call, command.heroes);
  report.defenderStar = allStars - stars;
  report.completePercentage = command.completePercentage;
  report.createdAt = call.now;
  Report(call, call.player, defender, std::move(report), formation);
  const bool isRevenge = call.data.Do(
      "UPDATE raids SET is_revenged = 1 WHERE id = ? AND defender = ? AND is_revenged = 0", raid.Text(1), call.player);
  if (!isRevenge) TakeTicket(call);

  std::string answer = ToJson(Pay(call, command, formation));
  call.data.Do("UPDATE raids SET answer = ? WHERE id = ?", answer, call.part);
  return {std::move(answer)};
}

std::vector<GetPlayerBattleReponseItem> GetOpponents(Call& call) {
  constexpr int count = 10;
  std::vector<GetPlayerBattleReponseItem> opponents;
  for (int64_t player : FindBases(call, count)) {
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
  CatchUpVisits(call);
  std::vector<PlayerDefenseBattleResponse> defenses;
  // First those that still pay: whoever was raided more often than the list is long gets the rest next time.
  for (Rows rows =
           call.data.Find("SELECT report, is_claimed, is_revenged, attacker, answers FROM raids WHERE defender = ? AND "
                          "status != 0 ORDER BY is_claimed = 0 AND status = ? DESC, number DESC LIMIT ?",
                          call.player, int(GameMatchStatus::LOSE), mostListed);
       rows.Next();) {
    auto& one = defenses.emplace_back(FromJson<PlayerDefenseBattleResponse>(rows.Text(0)));
    one.isReceivedRewards = rows.Number(1) != 0;
    one.isRevenged = rows.Number(2) != 0;
    one.revengeable = !WasRevenge(rows.Text(4)) && HasBase(call, rows.Number(3));  // an attacker who is gone has none
  }
  return defenses;
}

/// Each match is paid to one claim, which may come again when its answer was lost. Only the latest phone is heard: the
/// note of an earlier one came along with the profile, and may have been paid since.
void ClaimDefenses(Call& call, const SetBattleClaimedCommand& command) {
  ExpectLatestPhone(call);
  const bool hasId = call.id.starts_with(SetBattleClaimedCommand::noted);
  for (const Guid& match : command.matchIds) {
    const int paid = call.data.Do(
        "UPDATE raids SET is_claimed = 1, claim = ?1 WHERE id = ?2 AND defender = ?3 AND (NOT is_claimed OR claim = "
        "?1)",
        hasId ? call.id : "", TextForm<Guid>::ToText(match), call.player);
    if (hasId && !paid) throw Refusal("Another device has claimed that");
  }
}

std::vector<DefenderCollectedHeroSoulViewModel> GetSouls(Call& call) {
  CatchUpVisits(call);
  std::vector<DefenderCollectedHeroSoulViewModel> souls;
  for (Rows rows = call.data.Find("SELECT content FROM souls WHERE player = ? LIMIT ?", call.player, mostListed);
       rows.Next();)
    souls.push_back(FromJson<DefenderCollectedHeroSoulViewModel>(rows.Text(0)));
  return souls;
}

void ClaimSouls(Call& call, const ClaimDefenderCollectedSoulsCommand& command) {
  for (const std::string& id : command.soulIds)
    if (call.data.Do("DELETE FROM souls WHERE player = ? AND id = ?", call.player, id) == 0)
      throw Refusal(ServiceError::NotFound);
}

}  // namespace Server
