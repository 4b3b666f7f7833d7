#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// The number of a player from a time before this backend, whose account is still to be taken over; none as a rule.
std::optional<int> OldGooglePlayPlayer();
/// "Adventure_1234567"
std::string NewNickName();

}  // namespace Varnholt
