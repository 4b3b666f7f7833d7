#pragma once
#include "game/core/names.h"

namespace Qov {

/// Uploads of one kind go out one at a time, so that an old state never arrives after a newer one. Whoever asks while
/// one already waits is served by that one.
class SyncTurn {
public:
  /// None when there is nothing left to do.
  Task<std::optional<Lock::Hold>> Take() {
    const int mine = ++asked;
    std::optional<Lock::Hold> hold = co_await lock.Take();
    if (served >= mine) co_return std::nullopt;
    served = asked;
    co_return hold;
  }

private:
  Lock lock;
  int asked = 0, served = 0;
};

}  // namespace Qov
