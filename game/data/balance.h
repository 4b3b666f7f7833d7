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

/// Of some currencies the profile counts what came by itself, as energy does with time and tickets do each day: every
/// device gives it, and it is meant once. The count lies beside them under an id of its own, which this also answers
/// for itself.
constexpr int CountOfGifts(int currencyId) {
  constexpr int block = 100'000;
  return currencyId > block ? currencyId : block + currencyId;
}

}  // namespace Varnholt
