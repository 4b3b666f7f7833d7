#pragma once
#include "server/store/database.h"

namespace Server {

/// Turns the store of a backend that doesn't run into one from when a season ended for all at once, every raid was
/// kept, none was timed, and nobody judged bases.
inline void MakeEarlier(const std::string& folder) {
  Database(folder + "/backend.db").Run(R"(
    DROP INDEX players_by_season; ALTER TABLE players DROP COLUMN season; ALTER TABLE players DROP COLUMN raids_won;
    ALTER TABLE players DROP COLUMN raids_lost; ALTER TABLE players DROP COLUMN raids_held;
    ALTER TABLE players DROP COLUMN raid_day; ALTER TABLE players DROP COLUMN raids_today;
    ALTER TABLE raids DROP COLUMN begun; ALTER TABLE players DROP COLUMN is_judged; DELETE FROM facts WHERE name != 'season';
    DROP TABLE profiles_in_copy; DROP TABLE profiles_brought;
    DROP INDEX raids_of; DROP INDEX raids_at;
    CREATE INDEX raids_by ON raids(attacker, status); CREATE INDEX raids_on ON raids(defender, status))");
}

}  // namespace Server
