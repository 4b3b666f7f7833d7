#pragma once
#include <condition_variable>
#include <map>
#include <mutex>

#include "server/net/routes.h"

namespace Server {

/// Each client has few things done at a time: however much it asks for at once, the others wait for no more than those.
class Turns {
  struct Line {
    std::condition_variable hasPlace;
    int busy = 0, waiting = 0;
  };
  using Lines = std::map<std::string, Line>;

public:
  /// Begins when the client has a place left; refused when too many wait for one.
  class Turn {
  public:
    Turn(Turns& all, const std::string& client, int atOnce, int mostWaiting) : all(all) {
      std::unique_lock hold(all.lock);
      line = all.lines.try_emplace(client).first;
      auto& [hasPlace, busy, waiting] = line->second;
      if (waiting >= mostWaiting) throw TooOften();
      ++waiting;
      hasPlace.wait(hold, [&] { return busy < atOnce; });
      --waiting, ++busy;
    }
    ~Turn() {
      std::scoped_lock hold(all.lock);
      auto& [hasPlace, busy, waiting] = line->second;
      --busy;
      hasPlace.notify_one();
      if (busy + waiting == 0) all.lines.erase(line);
    }
    Turn(const Turn&) = delete;

  private:
    Turns& all;
    Lines::iterator line;
  };

private:
  std::mutex lock;
  Lines lines;
};

}  // namespace Server
