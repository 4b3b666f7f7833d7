/*
 * Turns gains and losses of resources into analytics events, through the same logging call for
 * both.
 */
#include "game/core/analytics/resource_report.h"

namespace Varnholt {

// Type, location and event are all strings, so the compiler won't notice when a caller swaps them.
void ReportResourceIncome(const std::string& type, int value, const std::string& location, const std::string& event) {
  CoreAnalytic::SafeLogEvent(false, EventName::resource_income,
                             {{EventParam::income_location, location},
                              {EventParam::income_event, event},
                              {EventParam::resource_type, type},
                              {EventParam::resource_value, value}});
}

// Location and event go under outcome names here, while type and value share their names with the
// income event.
void ReportResourceOutcome(const std::string& type, int value, const std::string& location, const std::string& event) {
  CoreAnalytic::SafeLogEvent(false, EventName::resource_outcome,
                             {{EventParam::outcome_location, location},
                              {EventParam::outcome_event, event},
                              {EventParam::resource_type, type},
                              {EventParam::resource_value, value}});
}

}  // namespace Varnholt
