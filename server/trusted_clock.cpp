/*
 * Tells the time from the clock since boot plus an offset to the system's clock, and follows a
 * jump of the latter only once it has stood for five minutes. `Look` gives two times: the best
 * guess, and a sure one that goes on from what was stored until an offset is trusted. `Begin`
 * restores that state from `facts`, which `Keep` writes.
 */
#include "server/trusted_clock.h"

#include <ctime>

#include "engine/format/clock_ahead.h"

namespace Server {

constexpr int64_t smallestJump = 60 * TimeSpan::perSecond, untilTrusted = 5 * 60 * TimeSpan::perSecond;
constexpr int64_t keptEvery = smallestJump;

static int64_t TicksOf(clockid_t clock) {
  timespec time;
  ::clock_gettime(clock, &time);
  return time.tv_sec * TimeSpan::perSecond + time.tv_nsec / 100;
}

TrustedClock::Times TrustedClock::LookAgain() {
  static const int64_t unixStart = DateTime(1970, 1, 1).Ticks();
  const int64_t sinceBoot = TicksOf(CLOCK_BOOTTIME), steady = sinceBoot + passed + ClockAhead().ticks;
  // Stays the same while both clocks run alike; setting the system's clock by an hour changes it
  // by an hour.
  const int64_t before = std::exchange(offset, unixStart + turned + TicksOf(CLOCK_REALTIME) - sinceBoot);
  if (std::abs(offset - before) > smallestJump || steady < standsSince) standsSince = steady;
  // After a jump the earlier trusted offset remains in use for five minutes, if there was one.
  // Smaller shifts are followed at the next look.
  if (steady - standsSince >= untilTrusted) trusted = offset;
  const int64_t now = trusted.value_or(offset);
  return {DateTime(steady + now, DateTime::Kind::Utc),
          DateTime(steady + (trusted ? now : known.value_or(now)), DateTime::Kind::Utc)};
}

TrustedClock::Times TrustedClock::Look() {
  std::scoped_lock hold(lock);
  return LookAgain();
}

void TrustedClock::Begin(Database& data) {
  const auto fact = [&](std::string_view name) {
    return data.Number("SELECT value FROM facts WHERE name = ?", name).value_or(0);
  };
  std::scoped_lock hold(lock);
  trusted.reset(), known.reset();
  // Later than any `steady`, so the first look starts the wait.
  standsSince = INT64_MAX;
  const int64_t now = LookAgain().now.Ticks();
  // The machine has been on since then, and its clock stands where it stood for long enough.
  if (std::abs(offset - fact("trusted clock")) <= smallestJump) trusted = offset;
  int64_t last = fact("time");
  if (!last)
    last = data.Number("SELECT max(visited) FROM players").value_or(0);
  else if (last > now - untilTrusted)
    last = fact("sure time");  // the clock of that run may have been the one that was off
  // Makes the sure time start at `last`: if that was 10:00 and the clock says 12:00, `known` is
  // two hours less than `offset`.
  known = offset + (last ? last - now : 0);
}

void TrustedClock::Keep(Database& data) {
  std::unique_lock hold(lock);
  const auto [now, sure] = LookAgain();
  const int64_t stands = trusted.value_or(0);
  hold.unlock();
  // By absolute difference, so a clock that went back is stored as well.
  if (std::abs((now - kept).ticks) < keptEvery) return;
  kept = now;
  data.Do("INSERT OR REPLACE INTO facts(name, value) VALUES('time', ?), ('sure time', ?), ('trusted clock', ?)",
          now.Ticks(), sure.Ticks(), stands);
}

void TrustedClock::Pass(TimeSpan span) {
  std::scoped_lock hold(lock);
  // Moves `steady` but not `offset`, so it also counts towards the five minutes.
  passed += span.ticks;
}

void TrustedClock::Turn(TimeSpan span) {
  std::scoped_lock hold(lock);
  // Acts like setting the system's clock: more than a minute at once starts the wait anew.
  turned += span.ticks;
}

}  // namespace Server
