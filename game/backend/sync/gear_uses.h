/// Gear that was used up on one phone while another one did something else with it: merged it, scrapped it, raised it.
#pragma once
#include "game/data/profile/user_profile.h"

namespace Qov::GearUses {

/// The name of what the levels of a piece cost.
std::string LevelsOf(int gear);

void Note(VnUserProfile& profile, PlayerGearUse use);

/// Afterwards each piece has gone into one thing at most, as if one phone had done it all. What either phone has raised
/// since `before`, and still has, stays, and what it was used for is undone. Else `theirs` was first.
void Settle(VnUserProfile& mine, VnUserProfile& theirs, const VnUserProfile& before);

/// Once the gear is settled: `theirs` knows what became of all of it.
void Join(VnUserProfile& theirs, const VnUserProfile& mine);

}  // namespace Qov::GearUses
