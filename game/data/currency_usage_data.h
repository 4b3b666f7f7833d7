#pragma once
#include "game/data/currency_type.h"

namespace Varnholt {

/// A price and what the player has for it.
struct CurrencyUsageData {
  int owned = 0, required = 0;
  CurrencyType type{};
  bool operator==(const CurrencyUsageData&) const = default;
};

}  // namespace Varnholt
