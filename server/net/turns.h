#pragma once
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>

#include "server/net/routes.h"

namespace Server {

/// Each client has few things done at a time: however much it asks for at once, the others wait for no more than those.
class Turns {
  struct Place {
    std::condition_variable news;
    bool isFree = false;
  };
  struct Line {
    int busy = 0;
    std::deque<Place*> waiting;
  };
  using Lines = std::map<std::string, Line>;

public:
  /// Begins when the client has a place left, in the order of coming; refused when too many wait for one.
  class Turn {
  public:
    Turn(Turns& all, const std::string& client, int atOnce, size_t mostWaiting) : all(all) {
      std::unique_lock hold(all.lock);
      line = all.lines.try_emplace(client).first;
      auto& [busy, waiting] = line->second;
      if (busy < atOnce) {
        ++busy;
        return;
      }
      if (waiting.size() >= mostWaiting) throw TooOften();
      Place place;
      waiting.push_back(&place);
      place.news.wait(hold, [&] { return place.isFree; });
    }
    /// The next one takes its place: whoever comes just now would be quicker than who has been woken.
    ~Turn() {
      std::scoped_lock hold(all.lock);
      auto& [busy, waiting] = line->second;
      if (waiting.empty()) {
        if (--busy == 0) all.lines.erase(line);
        return;
      }
      waiting.front()->isFree = true;
      waiting.front()->news.notify_one();
      waiting.pop_front();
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
