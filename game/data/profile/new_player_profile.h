#pragma once
#include "game/data/profile/user_profile.h"

namespace Varnholt {

inline constexpr const char* newPlayerName = "Hero";

/// What somebody who plays for the first time begins with, on the device and at the backend alike.
VnUserProfile NewPlayerProfile(int stamina);

}  // namespace Varnholt
