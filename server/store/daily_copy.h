#pragma once
#include <condition_variable>
#include <mutex>
#include <thread>

#include "server/store/database.h"

namespace Server {

using namespace Engine;

/// A second file beside the store, for when that one is damaged: made anew each day while everybody goes on.
class DailyCopy {
public:
  explicit DailyCopy(std::string store);
  ~DailyCopy();

  /// What an operator has to do to go back to it; empty without one.
  static std::string WayBack(const std::string& store);

private:
  void Run();
  bool IsDue();
  void Make();

  std::string store;
  Database database;
  std::mutex lock;
  std::condition_variable news;
  bool isOver = false;
  std::atomic<bool> hasEnded = false;
  std::thread thread;
};

}  // namespace Server
