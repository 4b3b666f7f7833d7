#pragma once
#include "engine/format/date_time.h"
#include "game/core/names.h"

namespace Varnholt {

/// The tickets of a day, for raids and, once they are open, for the modes: the wallet is filled up to as many of each
/// kind. With them come new videos that bring one more.
namespace DailyTickets {

/// Those of today, once. For the new day, and for every screen that shows or takes tickets.
void Refill();
/// When the next ones come. UTC.
DateTime NextRefill();

}  // namespace DailyTickets

}  // namespace Varnholt
