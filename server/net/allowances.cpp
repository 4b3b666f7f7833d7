#include "server/net/allowances.h"

#include "server/net/routes.h"

namespace Server {

namespace {

struct Limit {
  double atOnce, aDay;
};

// The busiest days of play have 700 requests with 350 KB and a dozen sign-ins; a profile of a year has 300 KB.
constexpr Limit limits[] = {
    {32 << 20, 100 << 20},  // Bytes
    {1000, 5000},           // SignIns
    {3000, 100'000},        // NewAccounts
    {50, 50},               // PaidDefences
};

/// It comes back bit by bit. A clock that was put back takes nothing away.
double LeftOf(double amount, const Limit& limit, TimeSpan since) {
  return std::max(0.0, amount - limit.aDay * std::max(0.0, since.TotalSeconds()) / (24 * 3600));
}

}  // namespace

bool Allowances::Take(Allowance what, const std::string& whose, DateTime now, double amount) {
  std::scoped_lock hold(lock);
  if (taken.size() >= mostKept) ForgetOld(now);
  const Limit& limit = limits[size_t(what)];
  Taken& before = taken[{what, whose}];
  before = {LeftOf(before.amount, limit, now - before.at), now};
  if (before.amount + amount > limit.atOnce) return false;
  before.amount += amount;
  return true;
}

void Allowances::Expect(Allowance what, const std::string& whose, DateTime now, double amount) {
  if (!Take(what, whose, now, amount)) throw TooOften();
}

void Allowances::ForgetOld(DateTime now) {
  std::erase_if(taken, [&](const auto& one) {
    const auto& [who, before] = one;
    return LeftOf(before.amount, limits[size_t(who.first)], now - before.at) == 0;
  });
  mostKept = std::max(mostKept, taken.size() * 2);
}

}  // namespace Server
