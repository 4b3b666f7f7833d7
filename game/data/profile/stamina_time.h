#pragma once
#include "engine/format/date_time.h"
#include "game/core/names.h"

namespace Varnholt {

struct VnUserProfile;

/// Since when the next point of energy grows. The profile tells it twice: as older phones read it, in the time of the
/// phone that wrote it, without its zone, and beside that in UTC.
namespace StaminaTime {

/// What an older phone has written counts from the latest moment that it can have meant.
DateTime Read(const VnUserProfile& profile);
void Write(VnUserProfile& profile, const DateTime& utc);
/// For a profile that comes into use: an old text can only be told as long as nothing else has changed.
void Settle(VnUserProfile& profile);

}  // namespace StaminaTime

}  // namespace Varnholt
