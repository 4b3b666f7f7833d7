/// The notes behind unpaid_claims.h, for whoever joins two copies of a profile.
#pragma once
#include "game/backend/sync/unpaid_claims.h"
#include "game/data/profile/user_profile.h"

namespace Qov::UnpaidClaims {

/// Under which they lie among the small values of the profile.
inline constexpr const char* key = "unpaid_claims";
/// A damaged text counts as missing.
Notes In(const VnUserProfile& profile);

}  // namespace Qov::UnpaidClaims
