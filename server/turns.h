#pragma once
#include <map>
#include <mutex>
#include <semaphore>

#include "engine/precompiled.h"

namespace Server {

/// Each client has few things done at a time: however much it asks for at once, the others wait for no more than those.
class Turns {
  struct Line {
    explicit Line(int atOnce) : places(atOnce) {}
    std::counting_semaphore<> places;
    int people = 0;
  };
  using Lines = std::map<std::string, Line>;

public:
  /// Begins when the client has a place left.
  class Turn {
  public:
    Turn(Turns& all, const std::string& client, int atOnce) : all(all), line(all.Join(client, atOnce)) {
      line->second.places.acquire();
    }
    ~Turn() {
      line->second.places.release();
      all.Leave(line);
    }
    Turn(const Turn&) = delete;

  private:
    Turns& all;
    Lines::iterator line;
  };

private:
  Lines::iterator Join(const std::string& client, int atOnce) {
    std::scoped_lock hold(lock);
    auto line = lines.try_emplace(client, atOnce).first;
    ++line->second.people;
    return line;
  }
  void Leave(Lines::iterator line) {
    std::scoped_lock hold(lock);
    if (--line->second.people == 0) lines.erase(line);
  }

  std::mutex lock;
  Lines lines;
};

}  // namespace Server
