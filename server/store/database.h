/// SQLite, the little of it that the server needs: statements stand in the source, values are always bound.
#pragma once
#include "engine/precompiled.h"

struct sqlite3;
struct sqlite3_stmt;

namespace Server {

struct DatabaseError : std::runtime_error {
  using runtime_error::runtime_error;
};
/// Nothing more can be kept until there is room again: no fault of the program.
struct FullDisk : DatabaseError {
  using DatabaseError::DatabaseError;
};
/// What the file says makes no sense. Another try won't help.
struct DamagedDatabase : DatabaseError {
  using DatabaseError::DatabaseError;
};

/// A statement written in the source: none can be put together while the server runs.
struct Sql {
  template <size_t length>
  consteval Sql(const char (&text)[length]) : text(text) {}
  const char* text;
};

/// The rows of an answer, one after each `Next`.
class Rows {
public:
  explicit Rows(sqlite3_stmt* statement) : statement(statement) {}
  ~Rows();
  Rows(const Rows&) = delete;

  bool Next();
  int64_t Number(int column) const;
  std::string Text(int column) const { return std::string(View(column)); }
  /// The same until the next row.
  std::string_view View(int column) const;

private:
  sqlite3_stmt* statement;
};

/// One file. What was committed is on the disk, whatever happens next. For one thread at a time.
class Database {
public:
  explicit Database(const std::string& path);
  ~Database();
  Database(const Database&) = delete;

  /// Any number of statements without values.
  void Run(Sql sql);
  template <class... T>
  Rows Find(Sql sql, const T&... values) {
    return Rows(Fill(sql, true, values...));
  }
  /// How many rows it changed.
  template <class... T>
  int Do(Sql sql, const T&... values) {
    Rows(Fill(sql, false, values...)).Next();
    return Changes();
  }
  /// Of the first row; none without one.
  template <class... T>
  std::optional<int64_t> Number(Sql sql, const T&... values) {
    Rows rows = Find(sql, values...);
    return rows.Next() ? std::optional(rows.Number(0)) : std::nullopt;
  }
  template <class... T>
  std::optional<std::string> Text(Sql sql, const T&... values) {
    Rows rows = Find(sql, values...);
    return rows.Next() ? std::optional(rows.Text(0)) : std::nullopt;
  }
  int64_t LastId() const;
  /// Bytes of the file that are in use.
  int64_t Size();
  /// Undoes a transaction that failed, if there still is one.
  void GiveUp();
  /// Reads all of it; throws when something is damaged.
  void Examine();
  /// From any thread: whatever is being done fails.
  void Interrupt();

  /// Meanwhile the tables of another file can be reached as those of `other`.
  class Attached {
  public:
    Attached(Database& database, const std::string& path);
    ~Attached();
    Attached(const Attached&) = delete;

  private:
    Database& database;
  };

private:
  template <class... T>
  sqlite3_stmt* Fill(Sql sql, bool outlivesCall, const T&... values) {
    sqlite3_stmt* statement = Prepare(sql);
    int place = 0;
    (Bind(statement, ++place, values, outlivesCall), ...);
    return statement;
  }
  sqlite3_stmt* Prepare(Sql sql);
  int Changes() const;
  static void Bind(sqlite3_stmt* statement, int place, int64_t number, bool);
  static void Bind(sqlite3_stmt* statement, int place, std::string_view text, bool isCopied);

  sqlite3* database = nullptr;
  std::unordered_map<const char*, sqlite3_stmt*> statements;  // by the place of their text
};

}  // namespace Server
