/*
 * Wraps one SQLite connection, turning result codes into the exceptions of the header. Each
 * statement is prepared once, kept by the address of its text, and reset when its `Rows` goes, so
 * a later call can bind new values and run it again. Rows of the same statement must therefore not
 * overlap.
 */
#include "server/store/database.h"

#include <sqlite3.h>

namespace Server {

constexpr int lockPatience = 5000;  // milliseconds, with another program that writes to the same file

static void Check(int result, sqlite3* database) {
  if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return;
  const std::string what = std::string("the store: ") + sqlite3_errmsg(database);
  // Extended codes keep their primary code in the low byte: 267, a kind of SQLITE_CORRUPT, gives
  // 11 here.
  const int kind = result & 0xFF;
  if (kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB) throw DamagedDatabase(what);
  if (kind == SQLITE_FULL) throw FullDisk(what);
  throw DatabaseError(what);
}

Database::Database(const std::string& path) {
  try {
    const int result = sqlite3_open_v2(path.c_str(), &database,
                                       SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
    Check(result, database);
    sqlite3_busy_timeout(database, lockPatience);
    Run("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON; PRAGMA cache_size = -65536");
  } catch (...) {
    // SQLite usually hands out a handle even when opening fails, and no destructor runs after a
    // constructor that throws.
    sqlite3_close(database);
    throw;
  }
}

Database::~Database() {
  // With statements left, sqlite3_close would refuse and the connection would stay open.
  for (auto& [text, statement] : statements) sqlite3_finalize(statement);
  sqlite3_close(database);
}

void Database::GiveUp() {
  // Autocommit is off only within a transaction. SQLite ends some by itself after an error, and a
  // ROLLBACK would then fail.
  if (!sqlite3_get_autocommit(database)) sqlite3_exec(database, "ROLLBACK", nullptr, nullptr, nullptr);
}
void Database::Examine() {
  const std::string found = Text("PRAGMA quick_check(1)").value_or("");
  if (found != "ok") throw DamagedDatabase("the store: " + found);
}
void Database::Interrupt() { sqlite3_interrupt(database); }
void Database::Run(Sql sql) { Check(sqlite3_exec(database, sql.text, nullptr, nullptr, nullptr), database); }

Database::Attached::Attached(Database& database, const std::string& path) : database(database) {
  database.Do("ATTACH ? AS other", path);
}
Database::Attached::~Attached() { sqlite3_exec(database.database, "DETACH other", nullptr, nullptr, nullptr); }

sqlite3_stmt* Database::Prepare(Sql sql) {
  // A reference into the map, so preparing fills the entry itself. After a failure it stays null,
  // and the next call tries again.
  sqlite3_stmt*& statement = statements[sql.text];
  if (!statement)
    Check(sqlite3_prepare_v3(database, sql.text, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr), database);
  return statement;
}

void Database::Bind(sqlite3_stmt* statement, int place, int64_t number, bool) {
  Check(sqlite3_bind_int64(statement, place, number), sqlite3_db_handle(statement));
}
void Database::Bind(sqlite3_stmt* statement, int place, std::string_view text, bool isCopied) {
  // `Find` returns before its rows are read, when the caller's text may be gone, so SQLite copies
  // it. `Do` steps within the call and can lend it.
  Check(sqlite3_bind_text(statement, place, text.data(), int(text.size()), isCopied ? SQLITE_TRANSIENT : SQLITE_STATIC),
        sqlite3_db_handle(statement));
}

int Database::Changes() const { return sqlite3_changes(database); }
int64_t Database::Size() {
  constexpr int64_t page = 4096;
  return page * (*Number("PRAGMA page_count") - *Number("PRAGMA freelist_count"));
}
int64_t Database::LastId() const { return sqlite3_last_insert_rowid(database); }

Rows::~Rows() { sqlite3_reset(statement); }

bool Rows::Next() {
  int result = sqlite3_step(statement);
  Check(result, sqlite3_db_handle(statement));
  return result == SQLITE_ROW;
}
int64_t Rows::Number(int column) const { return sqlite3_column_int64(statement, column); }
std::string_view Rows::View(int column) const {
  auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
  // The text is asked for before its length, since that call may convert the value. NULL becomes
  // an empty view.
  return {text ? text : "", size_t(sqlite3_column_bytes(statement, column))};
}

}  // namespace Server
