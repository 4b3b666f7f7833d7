/*
 * Gathers work from many threads and runs it on one, a batch to a transaction. `Do` queues a job
 * and blocks on its future; `DoWaiting` takes the whole queue, runs each job in a savepoint and
 * answers after the commit. Calling `Do` from the working thread would wait forever.
 */
#include "server/store/store.h"

#include "server/raids/old_raids.h"
#include "server/store/steps.h"

namespace Server {

static constexpr Sql raidIndexes = R"(
CREATE INDEX IF NOT EXISTS raids_of ON raids(attacker);
CREATE INDEX IF NOT EXISTS raids_at ON raids(defender) WHERE status != 0;
CREATE INDEX IF NOT EXISTS raids_against ON raids(defender);  -- for whoever leaves
)";

Store::Store(const std::string& path) : database(path) {
  TakeSteps(database);
  // The index `raids_by` marks a store whose old raids are still to be thinned out. `BringOver`
  // drops it in the transaction of the last batch, so a restart goes on correctly.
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
    // Only after the commit: if that fails, the indexes are still the old ones and the step must
    // be repeated.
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
    // Undoes this job alone, while others of the batch keep their effects. The savepoint stays
    // open after it, hence the RELEASE in either case.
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
    // Nothing of the batch was kept, so jobs that had succeeded fail too; the others keep their
    // own exception.
    for (Job& job : jobs)
      if (!job.failure) job.failure = std::current_exception();
    database.GiveUp();
  }
  for (Job& job : jobs) job.failure ? job.done.set_exception(job.failure) : job.done.set_value();
}

void Store::Abandon() {
  std::scoped_lock hold(lock);
  isAbandoned = true;
  // Destroying the promises wakes their callers in `Do` with a broken promise.
  waiting.clear();
  news.notify_all();
}

}  // namespace Server
