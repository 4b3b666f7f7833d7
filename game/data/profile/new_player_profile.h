#pragma once
#include "game/data/profile/user_profile.h"

namespace Varnholt {

inline constexpr const char* newPlayerName = "Hero";

/// Among the small values of a profile: what chance gives the player for a name goes by it, on all of their phones. The
/// backend makes it with the account. Those from before have none, and go by their number.
inline constexpr const char* keyOfLuck = "luck";

/// What somebody who plays for the first time begins with, on the device and at the backend alike.
VnUserProfile NewPlayerProfile(int stamina);

}  // namespace Varnholt
