#pragma once
#include <condition_variable>
#include <mutex>
#include <thread>

#include "server/store/database.h"

namespace Server {

using namespace Engine;

/// A second file beside the store, for when that one is damaged: made anew each day while everybody goes on. The one
/// from the day before stays, and so do those of another store.
class DailyCopy {
public:
  explicit DailyCopy(std::string store);
  ~DailyCopy();

private:
  void Run();
  bool IsDue();
  enum Owner { Ours, AnotherStore, Nobody };
  Owner OwnerOf(const std::string& copy);
  void MakeRoom();
  void Make();

  std::string store, trouble;  // the latter is told once, not with every try
  Database database;
  std::mutex lock;
  std::condition_variable news;
  bool isOver = false;
  std::atomic<bool> hasEnded = false;
  std::thread thread;
};

}  // namespace Server
