/// What one client can do to a backend with all its might, while somebody else goes on playing.
#pragma once
#include "tests/server/phone.h"

namespace Server {

/// Goes on in threads of its own until it is destroyed.
class Flood {
public:
  /// So many at once, each with its number.
  Flood(int clients, std::function<void(int client)> once);
  Flood(Flood&&) = delete;
  ~Flood();

private:
  std::atomic<bool> isOver = false;
  std::vector<std::thread> threads;
};

/// What this thread has used of the machine's time, however many others have a share in it.
double ThreadMs();

/// With nearly as much of everything as anybody may have.
VnUserProfile FullestProfile();

/// Live messages that are all ahead of their turn, the last one first, so that each belongs before all that wait
/// already. With the introduction of a player, or from a stranger, who has none.
std::function<void(int)> BackwardMessages(const Backend& backend, std::string introduction = "",
                                          int bytesPerSecond = 170'000);

struct Others {
  double slowest = 0;  // milliseconds of one request
  int answers = 0;
};
/// What somebody gets who plays meanwhile, for so many seconds.
Others PlayMeanwhile(const Backend& backend, double seconds);

/// The largest requests that are allowed, and how many milliseconds of its time each takes from the thread that all
/// share.
std::vector<std::pair<std::string, double>> CostsOfLargestRequests(Backend& backend);

}  // namespace Server
