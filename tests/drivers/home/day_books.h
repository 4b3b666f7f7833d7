#pragma once
#include "game/core/names.h"

class Testbed;

namespace Varnholt {

/// Keeps the books of quests, calendar, event, battle pass, adventure log and expedition, frame by frame: what is
/// marked as claimed since the last one has brought just what the tables promise, and nothing else has moved the
/// wallet. A kill may undo a claim, but only together with its pay. Throws a `Problem` about the first thing that
/// doesn't add up.
class DayBooks {
public:
  explicit DayBooks(Testbed& game);
  ~DayBooks();

private:
  void Check();

  Testbed& game;
  std::function<void()> othersAfterFrame;
};

/// One of their screens is open.
bool IsAmongPresents();

/// Gear comes with most of them from then on, which the backend has to make: so a claim takes time, and can fail.
void PromiseGear(Testbed& game);

}  // namespace Varnholt
