#pragma once
#include "game/core/analytics/core_analytic.h"

namespace Varnholt {

/// Whatever the player gains or spends, currencies, gear and heroes alike: `type` says what, `value` how much or which.
void ReportResourceIncome(const std::string& type, int value, const std::string& location, const std::string& event);
void ReportResourceOutcome(const std::string& type, int value, const std::string& location, const std::string& event);

}  // namespace Varnholt
