/*
 * Lets many threads use one database by handing their work to whoever calls DoWaiting. Do puts a
 * job into the queue and blocks until its promise is kept. DoWaiting takes all that wait, runs
 * them in one transaction with a savepoint for each, and answers them when that is over. The lock
 * guards the queue and isAbandoned, and isn't held while jobs run.
 */
#include "server/store.h"

namespace Server {

// Members of a profile, and records of features, are kept as JSON.
static constexpr Sql schema = R"(
CREATE TABLE IF NOT EXISTS players(
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  local_id TEXT NOT NULL UNIQUE,
  ftue_step INTEGER NOT NULL DEFAULT 0,
  is_completed_ftue INTEGER NOT NULL DEFAULT 0,
  attack_power INTEGER NOT NULL DEFAULT 0);
CREATE TABLE IF NOT EXISTS identities(
  provider TEXT NOT NULL, id TEXT NOT NULL, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE,
  PRIMARY KEY(provider, id)) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS identities_of ON identities(player);
CREATE TABLE IF NOT EXISTS sessions(
  number INTEGER PRIMARY KEY AUTOINCREMENT, id TEXT NOT NULL UNIQUE,
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE);
CREATE INDEX IF NOT EXISTS sessions_of ON sessions(player);
CREATE TABLE IF NOT EXISTS tokens(
  hash TEXT PRIMARY KEY, kind TEXT NOT NULL, expires INTEGER NOT NULL,
  session INTEGER NOT NULL REFERENCES sessions ON DELETE CASCADE) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS tokens_of ON tokens(session);
CREATE TABLE IF NOT EXISTS profiles(
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, member TEXT NOT NULL, content TEXT NOT NULL,
  PRIMARY KEY(player, member));
CREATE TABLE IF NOT EXISTS gears(
  id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE,
  content TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS gears_gone(
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, id INTEGER NOT NULL,
  PRIMARY KEY(player, id)) WITHOUT ROWID;
)";

// Runs at every start. IF NOT EXISTS leaves tables that are there as they are, so a column added
// to the schema doesn't reach an older store.
Store::Store(const std::string& path) : database(path) { database.Run(schema); }

// Returns once the work is committed, or throws what made it fail. The thread that calls DoWaiting
// must not call this: it would wait for itself.
void Store::Do(std::function<void(Database&)> work) {
  Job job{std::move(work), {}, {}};
  // Taken before the job, and its promise with it, moves into the queue.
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
  // The condition is tested before waiting, too, so news that came earlier isn't missed. When time
  // runs out the list is empty.
  news.wait_for(hold, atMost, [this] { return !waiting.empty() || isAbandoned; });
  return std::exchange(waiting, {});
}

void Store::Run(Job& job) {
  // A job that throws is undone back to here, while the others of the transaction stay.
  database.Do("SAVEPOINT job");
  try {
    job.work(database);
  } catch (...) {
    job.failure = std::current_exception();
    // This undoes the changes but keeps the savepoint, so the release below is needed either way.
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
    // When the transaction itself fails, jobs that had gone well are lost with it and must hear
    // so. Those that failed on their own keep their reason.
    for (Job& job : jobs)
      if (!job.failure) job.failure = std::current_exception();
    database.GiveUp();
  }
  // Only after the commit, so that nobody is told of success which could still be undone.
  for (Job& job : jobs) job.failure ? job.done.set_exception(job.failure) : job.done.set_value();
}

void Store::Abandon() {
  std::scoped_lock hold(lock);
  isAbandoned = true;
  // Destroys the promises, so callers who still wait get a broken promise from done.get(). Jobs
  // already taken aren't touched.
  waiting.clear();
  news.notify_all();
}

}  // namespace Server
