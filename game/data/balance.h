/// What the profile says of a currency, beyond the amount that players see.
#pragma once
#include "game/data/currency_type.h"

namespace Varnholt {

/// The nearest balance that anybody can have. Who has spent the same on two devices owes some of it: that is shown as
/// 0, and the next gains settle it.
constexpr int Balance(int64_t amount) {
  constexpr int64_t mostOwed = 100'000'000;  // more is a damaged number
  return int(std::clamp<int64_t>(amount, -mostOwed, std::numeric_limits<int>::max()));
}

/// What the backend has given of a currency is counted beside it: a device may not have heard of it yet.
constexpr int CountFromBackend(int currencyId) { return 200'000 + currencyId; }
constexpr bool IsCountFromBackend(int currencyId) { return currencyId > CountFromBackend(0); }

}  // namespace Varnholt
