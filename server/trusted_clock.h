#pragma once
#include <mutex>

#include "engine/format/date_time.h"
#include "server/store/database.h"

namespace Server {

using namespace Engine;

/// The time, as far as the clock of this machine can be trusted. For a moment it may be a year off, and much can't be
/// taken back: a season that has ended, a date that phones have heard. So a clock that jumps is followed only once it
/// has stood there for some minutes.
class TrustedClock {
public:
  struct Times {
    DateTime now;  // goes on evenly while the machine's clock is doubted; right after a start, whatever that one says
    /// For whatever ends for everybody. Right after a start of the machine it goes on from where the last run ended.
    DateTime sure;
  };
  Times Look();

  /// With a store in which the last run has kept its time; those from before that tell when somebody last came.
  void Begin(Database& data);
  void Keep(Database& data);

  // For tests. Time passes, or only the machine's clock is put elsewhere.
  void Pass(TimeSpan span);
  void Turn(TimeSpan span);

private:
  Times LookAgain();

  std::mutex lock;
  int64_t passed = 0, turned = 0;  // ticks
  // What takes the steady clock to the machine's, when that was last looked at; what it was for long enough; and what
  // takes it on from the last run.
  int64_t offset = 0;
  std::optional<int64_t> trusted, known;
  int64_t standsSince = 0;  // by the steady clock
  DateTime kept;
};

}  // namespace Server
