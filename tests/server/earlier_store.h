#pragma once
#include <sqlite3.h>

#include <filesystem>

#include "server/store/database.h"

namespace Server {

/// Puts what is in the store of a backend that doesn't run into one from before steps were numbered.
inline void ForgetSteps(const std::string& folder) {
  const std::string store = folder + "/backend.db", earlier = store + ".earlier";
  std::filesystem::copy("tests/server/stores/before_steps.db", earlier);
  sqlite3* data = nullptr;
  sqlite3_open(earlier.c_str(), &data);
  auto run = [](void* data, int, char** row, char**) {
    return sqlite3_exec(static_cast<sqlite3*>(data), row[0], nullptr, nullptr, nullptr);
  };
  std::string attach = "ATTACH '" + store + "' AS now; BEGIN";
  const bool isDone = !run(data, 1, std::array{attach.data()}.data(), nullptr) && !sqlite3_exec(data, R"(
    SELECT 'DELETE FROM main.' || name || '; INSERT INTO main.' || name || '(' || columns || ') SELECT ' || columns ||
      ' FROM now.' || name
    FROM (SELECT name, (SELECT group_concat(name) FROM pragma_table_info(its.name, 'main')
                        WHERE name IN (SELECT name FROM pragma_table_info(its.name, 'now'))) AS columns
          FROM main.sqlite_master AS its WHERE type = 'table');
    SELECT 'DELETE FROM main.facts WHERE name = ''steps''; COMMIT')",
                                                                                                run, data, nullptr);
  const std::string problem = isDone ? "" : sqlite3_errmsg(data);
  sqlite3_close(data);
  if (!isDone) throw DatabaseError(problem);
  for (const char* end : {"-wal", "-shm"}) std::filesystem::remove(store + end);
  std::filesystem::rename(earlier, store);
}

/// The same from when a season ended for all at once, every raid was kept, none was timed, and nobody judged bases.
inline void MakeEarlier(const std::string& folder) {
  ForgetSteps(folder);
  Database(folder + "/backend.db").Run(R"(
    DROP INDEX players_by_season; ALTER TABLE players DROP COLUMN season; ALTER TABLE players DROP COLUMN raids_won;
    ALTER TABLE players DROP COLUMN raids_lost; ALTER TABLE players DROP COLUMN raids_held;
    ALTER TABLE players DROP COLUMN raid_day; ALTER TABLE players DROP COLUMN raids_today;
    ALTER TABLE raids DROP COLUMN begun; ALTER TABLE players DROP COLUMN is_judged; DELETE FROM facts WHERE name != 'season';
    DROP INDEX raids_of; DROP INDEX raids_at;
    CREATE INDEX raids_by ON raids(attacker, status); CREATE INDEX raids_on ON raids(defender, status))");
}

}  // namespace Server
