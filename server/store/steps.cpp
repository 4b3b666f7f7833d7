/// The store's form. **Whoever needs another column or table adds a step at the end**, and changes none that stands
/// here: stores have taken it. A member of the profile needs none.
#include "server/store/steps.h"

namespace Server {

namespace {

// Members of a profile, and records of features, are kept as JSON. Times are ticks. Without a base to raid a player's
// `base_power` is negative. `stars` are those won in that `season` of the league. A session's `origin` is the one in
// which its phone got the copy of the profile that it came with; `uploads` tells the last one of each part that came
// from a copy. A raid keeps the base that it goes to until it is over, and then the answer to its result. `raids_today`
// are those that took a ticket on that `raid_day`.
constexpr Sql firstForm = R"(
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

// ---- stores from before steps were numbered

struct Column {
  std::string_view table, name;
  Sql add;
};
/// What the earliest ones did without, each with what it was before.
constexpr Column laterColumns[] = {
    {"players", "league_rank", "ALTER TABLE players ADD COLUMN league_rank INTEGER NOT NULL DEFAULT 0"},
    {"players", "base_power", "ALTER TABLE players ADD COLUMN base_power INTEGER NOT NULL DEFAULT -1"},
    {"players", "is_judged", "ALTER TABLE players ADD COLUMN is_judged INTEGER NOT NULL DEFAULT 0"},
    {"players", "season", "ALTER TABLE players ADD COLUMN season INTEGER NOT NULL DEFAULT 0"},
    {"players", "raids_won", "ALTER TABLE players ADD COLUMN raids_won INTEGER NOT NULL DEFAULT 0"},
    {"players", "raids_lost", "ALTER TABLE players ADD COLUMN raids_lost INTEGER NOT NULL DEFAULT 0"},
    {"players", "raids_held", "ALTER TABLE players ADD COLUMN raids_held INTEGER NOT NULL DEFAULT 0"},
    {"players", "raid_day", "ALTER TABLE players ADD COLUMN raid_day INTEGER NOT NULL DEFAULT 0"},
    {"players", "raids_today", "ALTER TABLE players ADD COLUMN raids_today INTEGER NOT NULL DEFAULT 0"},
    {"sessions", "has_profile", "ALTER TABLE sessions ADD COLUMN has_profile INTEGER NOT NULL DEFAULT 0"},
    {"sessions", "phone", "ALTER TABLE sessions ADD COLUMN phone TEXT NOT NULL DEFAULT ''"},
    {"sessions", "origin", "ALTER TABLE sessions ADD COLUMN origin INTEGER NOT NULL DEFAULT 0"},
    {"raids", "base", "ALTER TABLE raids ADD COLUMN base TEXT NOT NULL DEFAULT ''"},
    {"raids", "answer", "ALTER TABLE raids ADD COLUMN answer TEXT NOT NULL DEFAULT ''"},
    {"raids", "begun", "ALTER TABLE raids ADD COLUMN begun INTEGER NOT NULL DEFAULT 0"},
    {"raids", "claim", "ALTER TABLE raids ADD COLUMN claim TEXT NOT NULL DEFAULT ''"},
};

bool Has(Database& data, std::string_view table, std::string_view column) {
  return data.Number("SELECT 1 FROM pragma_table_info(?) WHERE name = ?", table, column).has_value();
}

/// They counted every raid ever fought anew.
constexpr Sql countRaids = R"(
UPDATE players SET raids_won = won, raids_lost = lost FROM
  (SELECT attacker, sum(status = 1) AS won, sum(status > 1) AS lost FROM raids GROUP BY attacker) WHERE id = attacker;
UPDATE players SET raids_held = held FROM
  (SELECT defender, count(*) AS held FROM raids WHERE status = 2 GROUP BY defender) WHERE id = defender;
)";

void TakeFirstForm(Database& data) {
  const bool isNew = !Has(data, "players", "id"), hasCounted = Has(data, "players", "raids_won");
  if (!isNew) {
    for (const Column& column : laterColumns)
      if (!Has(data, column.table, column.name)) data.Run(column.add);
    if (!hasCounted) data.Run(countRaids);
    data.Run("DROP TRIGGER IF EXISTS new_stars; DROP TRIGGER IF EXISTS other_stars");  // which were those in the wallet
  }
  // A raid went with its attacker, and so did what the defender had yet to claim.
  const bool endsRaids =
      data.Number(R"(SELECT 1 FROM pragma_table_info('raids') WHERE name = 'attacker' AND "notnull")").has_value();
  if (endsRaids) data.Run("ALTER TABLE raids RENAME TO earlier_raids");
  data.Run(firstForm);
  if (endsRaids) data.Run("INSERT INTO raids SELECT * FROM earlier_raids; DROP TABLE earlier_raids");
}

// ---- all steps

constexpr void (*steps[])(Database&) = {
    TakeFirstForm,
    // What players had in the copy to which the store went back.
    [](Database& data) {
      data.Run(
          "CREATE TABLE profiles_in_copy(player INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE, "
          "profile TEXT NOT NULL)");
    },
    // An era begins whenever the store goes back to a copy. Of each: what players had in that copy, or else how far
    // phones that knew only this era have brought it since. Until now there were two at most.
    [](Database& data) {
      data.Run(R"(
ALTER TABLE profiles_in_copy RENAME TO profiles_before;
CREATE TABLE profiles_in_copy(
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, era INTEGER NOT NULL, is_brought INTEGER NOT NULL,
  profile TEXT NOT NULL, PRIMARY KEY(player, is_brought, era)) WITHOUT ROWID;
INSERT INTO profiles_in_copy SELECT player, 0, 1, profile FROM profiles_before;
DROP TABLE profiles_before;
INSERT OR REPLACE INTO facts SELECT 'era', 1 FROM facts WHERE name = 'last session before')");
    },
    // What phones have brought stands by itself, each time that one did: others may have gone on from there. It goes
    // along when the store goes back once more.
    [](Database& data) {
      data.Run(R"(
CREATE TABLE profiles_brought(
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, era INTEGER NOT NULL, until TEXT NOT NULL,
  profile TEXT NOT NULL, PRIMARY KEY(player, era, until)) WITHOUT ROWID;
ALTER TABLE profiles_in_copy RENAME TO profiles_before;
CREATE TABLE profiles_in_copy(
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, era INTEGER NOT NULL, profile TEXT NOT NULL,
  PRIMARY KEY(player, era)) WITHOUT ROWID;
INSERT INTO profiles_brought SELECT player, era, coalesce(profile ->> 'Etag', ''), profile FROM profiles_before
  WHERE is_brought;
INSERT INTO profiles_in_copy SELECT player, era, profile FROM profiles_before WHERE NOT is_brought;
DROP TABLE profiles_before)");
    },
    // The number of the last raid on a player's base: of those who are as strong, the next one goes elsewhere.
    [](Database& data) {
      data.Run(R"(
ALTER TABLE players ADD COLUMN last_raid INTEGER NOT NULL DEFAULT 0;
DROP INDEX players_by_base; DROP INDEX islanders;
CREATE INDEX bases_upwards ON players(league_rank, base_power, last_raid);
CREATE INDEX bases_downwards ON players(league_rank, base_power DESC, last_raid);
CREATE INDEX islanders ON players(base_power, last_raid) WHERE is_islander = 1)");
    },
};

size_t CountTaken(Database& data) {
  if (!Has(data, "facts", "name")) return 0;
  return size_t(data.Number("SELECT value FROM facts WHERE name = 'steps'").value_or(0));
}

/// False when there is none left. Another backend may be about to take the same one.
bool TakeNext(Database& data) try {
  data.Do("BEGIN IMMEDIATE");
  const size_t taken = CountTaken(data);
  if (taken > std::size(steps)) throw DatabaseError("a later version of the backend has changed the store's form");
  const bool isLeft = taken < std::size(steps);
  if (isLeft) {
    steps[taken](data);
    data.Do("INSERT OR REPLACE INTO facts(name, value) VALUES('steps', ?)", int64_t(taken + 1));
  }
  data.Do("COMMIT");
  return isLeft;
} catch (...) {
  data.GiveUp();
  throw;
}

}  // namespace

void TakeSteps(Database& data) {
  while (TakeNext(data)) {
  }
}

}  // namespace Server
