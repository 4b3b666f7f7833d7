#include "server/net/allowances.h"

#include "server/net/routes.h"

namespace Server {

namespace {

struct Limit {
  double atOnce, aDay;
};

// The busiest days of play have 700 requests with 350 KB and a dozen sign-ins; a profile of a year has 300 KB, and most
// of what comes replaces something: a month of play takes 12 KB of the store.
constexpr Limit limits[] = {
    {32 << 20, 100 << 20},   // Bytes
    {1 << 20, 50 << 10},     // Room
    {200 << 20, 300 << 20},  // RoomForAddress
    {1000, 5000},            // SignIns
    {3000, 50'000},          // NewAccounts, of 2 KB each
    {10'000, 2000},          // Gears
    {50, 50},                // PaidDefences
};

/// It comes back bit by bit. A clock that was put back takes nothing away.
double LeftOf(double amount, const Limit& limit, TimeSpan since) {
  return std::max(0.0, amount - limit.aDay * std::max(0.0, since.TotalSeconds()) / (24 * 3600));
}

}  // namespace

/// As it is by now.
Allowances::Taken& Allowances::Find(Allowance what, const std::string& whose, DateTime now) {
  if (taken.size() >= mostKept) ForgetOld(now);
  Taken& before = taken[{what, whose}];
  return before = {LeftOf(before.amount, limits[size_t(what)], now - before.at), now};
}

bool Allowances::Take(Allowance what, const std::string& whose, DateTime now, double amount) {
  std::scoped_lock hold(lock);
  Taken& before = Find(what, whose, now);
  if (amount > 0 && before.amount + amount > limits[size_t(what)].atOnce) return false;
  before.amount += amount;
  return true;
}

void Allowances::TakeAll(Allowance what, const std::string& whose, DateTime now) {
  std::scoped_lock hold(lock);
  Find(what, whose, now).amount = limits[size_t(what)].atOnce;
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
