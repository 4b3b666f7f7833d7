#include "server/store/store.h"

#include "server/raids/old_raids.h"

namespace Server {

// Members of a profile, and records of features, are kept as JSON. Times are ticks. Without a base to raid a player's
// `base_power` is negative. `stars` are those won in that `season` of the league. A session's `origin` is the one in
// which its phone got the copy of the profile that it came with; `uploads` tells the last one of each part that came
// from a copy. A raid keeps the base that it goes to until it is over, and then the answer to its result. `raids_today`
// are those that took a ticket on that `raid_day`.
static constexpr Sql schema = R"(
CREATE TABLE IF NOT EXISTS players(
  id INTEGER PRIMARY KEY AUTOINCREMENT, local_id TEXT NOT NULL UNIQUE,
  is_islander INTEGER NOT NULL DEFAULT 0, ftue_step INTEGER NOT NULL DEFAULT 0,
  is_completed_ftue INTEGER NOT NULL DEFAULT 0, attack_power INTEGER NOT NULL DEFAULT 0,
  stars INTEGER NOT NULL DEFAULT 0, visited INTEGER NOT NULL DEFAULT 0,
  league_rank INTEGER NOT NULL DEFAULT 0, base_power INTEGER NOT NULL DEFAULT -1,
  is_judged INTEGER NOT NULL DEFAULT 0, season INTEGER NOT NULL DEFAULT 0,
  raids_won INTEGER NOT NULL DEFAULT 0, raids_lost INTEGER NOT NULL DEFAULT 0,
  raids_held INTEGER NOT NULL DEFAULT 0,
  raid_day INTEGER NOT NULL DEFAULT 0, raids_today INTEGER NOT NULL DEFAULT 0);
CREATE INDEX IF NOT EXISTS players_by_stars ON players(stars);
CREATE INDEX IF NOT EXISTS players_by_season ON players(season, stars DESC, id);
CREATE INDEX IF NOT EXISTS players_by_power ON players(attack_power);
CREATE INDEX IF NOT EXISTS players_by_base ON players(league_rank, base_power);
CREATE INDEX IF NOT EXISTS islanders ON players(base_power) WHERE is_islander = 1;

CREATE TABLE IF NOT EXISTS identities(
  provider TEXT NOT NULL, id TEXT NOT NULL, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE,
  PRIMARY KEY(provider, id)) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS identities_of ON identities(player);
CREATE TABLE IF NOT EXISTS sessions(
  number INTEGER PRIMARY KEY AUTOINCREMENT, id TEXT NOT NULL UNIQUE,
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, has_profile INTEGER NOT NULL DEFAULT 0,
  phone TEXT NOT NULL DEFAULT '', origin INTEGER NOT NULL DEFAULT 0);
CREATE INDEX IF NOT EXISTS sessions_of ON sessions(player);
CREATE TABLE IF NOT EXISTS uploads(
  session INTEGER NOT NULL REFERENCES sessions ON DELETE CASCADE, part INTEGER NOT NULL, number INTEGER NOT NULL,
  PRIMARY KEY(session, part)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS tokens(
  hash TEXT PRIMARY KEY, kind TEXT NOT NULL, expires INTEGER NOT NULL,
  session INTEGER NOT NULL REFERENCES sessions ON DELETE CASCADE) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS tokens_of ON tokens(session);
CREATE TABLE IF NOT EXISTS leaving(player INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE);
CREATE TABLE IF NOT EXISTS answers(
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, request TEXT NOT NULL, answer TEXT NOT NULL,
  given INTEGER NOT NULL, PRIMARY KEY(player, request)) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS answers_by_age ON answers(player, given);

CREATE TABLE IF NOT EXISTS profiles(
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, member TEXT NOT NULL, content TEXT NOT NULL,
  PRIMARY KEY(player, member));
CREATE INDEX IF NOT EXISTS profiles_by_name ON profiles(content) WHERE member = 'NickName';

CREATE TABLE IF NOT EXISTS gears(
  id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE,
  content TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS gears_of ON gears(player);
CREATE TABLE IF NOT EXISTS gears_gone(
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, id INTEGER NOT NULL,
  PRIMARY KEY(player, id)) WITHOUT ROWID;

CREATE TABLE IF NOT EXISTS raids(
  number INTEGER PRIMARY KEY AUTOINCREMENT, id TEXT NOT NULL UNIQUE,
  attacker INTEGER REFERENCES players ON DELETE SET NULL,
  defender INTEGER NOT NULL REFERENCES players ON DELETE CASCADE,
  answers TEXT NOT NULL DEFAULT '', status INTEGER NOT NULL DEFAULT 0, report TEXT NOT NULL DEFAULT '',
  is_claimed INTEGER NOT NULL DEFAULT 0, is_revenged INTEGER NOT NULL DEFAULT 0,
  base TEXT NOT NULL DEFAULT '', answer TEXT NOT NULL DEFAULT '', begun INTEGER NOT NULL DEFAULT 0,
  claim TEXT NOT NULL DEFAULT '');
CREATE TABLE IF NOT EXISTS souls(
  id TEXT NOT NULL, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, content TEXT NOT NULL,
  PRIMARY KEY(player, id)) WITHOUT ROWID;

CREATE TABLE IF NOT EXISTS battle_passes(
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, season INTEGER NOT NULL, content TEXT NOT NULL,
  PRIMARY KEY(player, season)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS notices(
  id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE,
  content TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS notices_of ON notices(player);
CREATE TABLE IF NOT EXISTS claims(
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, what TEXT NOT NULL, id INTEGER NOT NULL,
  claimed INTEGER NOT NULL, PRIMARY KEY(player, what, id)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS reviews(
  id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE,
  message TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS reviews_of ON reviews(player);
CREATE TABLE IF NOT EXISTS bots(
  player INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE, content TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS tables(name TEXT PRIMARY KEY, content TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS jobs(
  number INTEGER PRIMARY KEY AUTOINCREMENT, id TEXT NOT NULL UNIQUE, is_over INTEGER NOT NULL, content TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS open_jobs ON jobs(number) WHERE is_over = 0;
CREATE TABLE IF NOT EXISTS facts(name TEXT PRIMARY KEY, value INTEGER NOT NULL) WITHOUT ROWID;
)";

static constexpr Sql raidIndexes = R"(
CREATE INDEX IF NOT EXISTS raids_of ON raids(attacker);
CREATE INDEX IF NOT EXISTS raids_at ON raids(defender) WHERE status != 0;
CREATE INDEX IF NOT EXISTS raids_against ON raids(defender);  -- for whoever leaves
)";

/// In a store that has the table already.
static bool Lacks(Database& data, std::string_view table, std::string_view column) {
  return data.Number("SELECT 1 FROM pragma_table_info(?)", table) &&
         !data.Number("SELECT 1 FROM pragma_table_info(?) WHERE name = ?", table, column);
}

/// In earlier stores the league's stars were those in the wallet, and every raid looked up its base anew.
static void AddColumns(Database& data) {
  if (!Lacks(data, "players", "base_power")) return;
  data.Run(R"(BEGIN IMMEDIATE;
    ALTER TABLE players ADD COLUMN league_rank INTEGER NOT NULL DEFAULT 0;
    ALTER TABLE players ADD COLUMN base_power INTEGER NOT NULL DEFAULT -1;
    ALTER TABLE raids ADD COLUMN base TEXT NOT NULL DEFAULT '';
    ALTER TABLE raids ADD COLUMN answer TEXT NOT NULL DEFAULT '';
    DROP TRIGGER IF EXISTS new_stars;
    DROP TRIGGER IF EXISTS other_stars;
    COMMIT)");
}

/// In earlier stores every raid ever fought was counted anew.
static void CountRaids(Database& data) {
  if (!Lacks(data, "players", "raids_won")) return;
  data.Run(R"(BEGIN IMMEDIATE;
    ALTER TABLE players ADD COLUMN raids_won INTEGER NOT NULL DEFAULT 0;
    ALTER TABLE players ADD COLUMN raids_lost INTEGER NOT NULL DEFAULT 0;
    ALTER TABLE players ADD COLUMN raids_held INTEGER NOT NULL DEFAULT 0;
    UPDATE players SET raids_won = won, raids_lost = lost FROM
      (SELECT attacker, sum(status = 1) AS won, sum(status > 1) AS lost FROM raids GROUP BY attacker) WHERE id = attacker;
    UPDATE players SET raids_held = held FROM
      (SELECT defender, count(*) AS held FROM raids WHERE status = 2 GROUP BY defender) WHERE id = defender;
    COMMIT)");
}

/// In earlier stores nobody knew how long a raid had taken, or how many there were on a day.
static void TimeRaids(Database& data) {
  if (!Lacks(data, "players", "raids_today")) return;
  data.Run(R"(BEGIN IMMEDIATE;
    ALTER TABLE players ADD COLUMN raid_day INTEGER NOT NULL DEFAULT 0;
    ALTER TABLE players ADD COLUMN raids_today INTEGER NOT NULL DEFAULT 0;
    ALTER TABLE raids ADD COLUMN begun INTEGER NOT NULL DEFAULT 0;
    COMMIT)");
}

/// In earlier stores a raid went with its attacker, and so did what the defender had yet to claim.
static void LetRaidsOutliveAttackers(Database& data) {
  if (!data.Number(R"(SELECT 1 FROM pragma_table_info('raids') WHERE name = 'attacker' AND "notnull")")) return;
  data.Run("BEGIN IMMEDIATE; ALTER TABLE raids RENAME TO earlier_raids");
  data.Run(schema);
  data.Run("INSERT INTO raids SELECT * FROM earlier_raids; DROP TABLE earlier_raids; COMMIT");
}

/// What earlier stores did without, each with what it was before.
static void AddSingleColumns(Database& data) {
  struct Column {
    std::string_view table, name;
    Sql sql;
  };
  static constexpr Column columns[] = {
      {"players", "is_judged", "ALTER TABLE players ADD COLUMN is_judged INTEGER NOT NULL DEFAULT 0"},
      {"players", "season", "ALTER TABLE players ADD COLUMN season INTEGER NOT NULL DEFAULT 0"},
      {"sessions", "has_profile", "ALTER TABLE sessions ADD COLUMN has_profile INTEGER NOT NULL DEFAULT 0"},
      {"sessions", "phone", "ALTER TABLE sessions ADD COLUMN phone TEXT NOT NULL DEFAULT ''"},
      {"sessions", "origin", "ALTER TABLE sessions ADD COLUMN origin INTEGER NOT NULL DEFAULT 0"},
      {"raids", "claim", "ALTER TABLE raids ADD COLUMN claim TEXT NOT NULL DEFAULT ''"},
  };
  for (const Column& column : columns)
    if (Lacks(data, column.table, column.name)) data.Run(column.sql);
}

Store::Store(const std::string& path) : database(path) {
  AddColumns(database);
  CountRaids(database);
  TimeRaids(database);
  AddSingleColumns(database);
  database.Run(schema);
  LetRaidsOutliveAttackers(database);
  hasEveryRaid = database.Number("SELECT 1 FROM sqlite_master WHERE name = 'raids_by'").has_value();
  if (!hasEveryRaid) database.Run(raidIndexes);
}

void Store::BringOver() {
  constexpr int raidsAtOnce = 200;
  constexpr auto pause = std::chrono::milliseconds(100);
  const auto now = std::chrono::steady_clock::now();
  if (!hasEveryRaid || now < nextStep) return;
  nextStep = now + pause;
  try {
    database.Do("BEGIN IMMEDIATE");
    const bool isLast = !ForgetRaids(database, raidsAtOnce);
    if (isLast) database.Run("DROP INDEX raids_by; DROP INDEX raids_on"), database.Run(raidIndexes);
    database.Do("COMMIT");
    hasEveryRaid = !isLast;
  } catch (...) {
    database.GiveUp();
    throw;
  }
}

void Store::Do(std::function<void(Database&)> work) {
  Job job{std::move(work), {}, {}};
  std::future<void> done = job.done.get_future();
  {
    std::scoped_lock hold(lock);
    if (isAbandoned) throw DatabaseError("the store is closed");
    waiting.push_back(std::move(job));
  }
  news.notify_one();
  done.get();
}

std::vector<Store::Job> Store::TakeWaiting(std::chrono::milliseconds atMost) {
  std::unique_lock hold(lock);
  news.wait_for(hold, atMost, [this] { return !waiting.empty() || isAbandoned; });
  return std::exchange(waiting, {});
}

void Store::Run(Job& job) {
  database.Do("SAVEPOINT job");
  try {
    job.work(database);
  } catch (...) {
    job.failure = std::current_exception();
    database.Do("ROLLBACK TO job");
  }
  database.Do("RELEASE job");
}

void Store::DoWaiting(std::chrono::milliseconds atMost) {
  std::vector<Job> jobs = TakeWaiting(atMost);
  if (jobs.empty()) return;
  try {
    database.Do("BEGIN IMMEDIATE");
    for (Job& job : jobs) Run(job);
    database.Do("COMMIT");
  } catch (...) {
    for (Job& job : jobs)
      if (!job.failure) job.failure = std::current_exception();
    database.GiveUp();
  }
  for (Job& job : jobs) job.failure ? job.done.set_exception(job.failure) : job.done.set_value();
}

void Store::Abandon() {
  std::scoped_lock hold(lock);
  isAbandoned = true;
  waiting.clear();
  news.notify_all();
}

}  // namespace Server
