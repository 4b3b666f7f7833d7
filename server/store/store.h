#pragma once
#include <condition_variable>
#include <future>
#include <mutex>

#include "server/store/database.h"

namespace Server {

/// Everything that is kept. Work from all sides runs one after the other, so nothing in it needs a lock, and what waits
/// together is written to the disk together.
class Store {
public:
  explicit Store(const std::string& path);

  /// Runs the work between others, and returns once its effects are safe on the disk. What it throws is thrown here,
  /// and its effects are undone.
  void Do(std::function<void(Database&)> work);

  /// For the one thread that does the work: whatever waits, or nothing after a while.
  void DoWaiting(std::chrono::milliseconds atMost);
  /// For the same thread.
  Database& Data() { return database; }
  /// The same: some more of what takes long in a store of earlier days. Nothing once that is done.
  void BringOver();
  /// As if the power went: what waits comes to nothing, and so does what is asked later.
  void Abandon();

private:
  struct Job {
    std::function<void(Database&)> work;
    std::promise<void> done;
    std::exception_ptr failure;
  };
  void Run(Job& job);
  std::vector<Job> TakeWaiting(std::chrono::milliseconds atMost);

  Database database;
  bool hasEveryRaid = false;  // that was ever fought
  std::chrono::steady_clock::time_point nextStep;
  std::mutex lock;
  std::condition_variable news;
  std::vector<Job> waiting;
  bool isAbandoned = false;
};

}  // namespace Server
