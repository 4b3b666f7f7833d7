/// Gear that was used up on one phone while another one did something else with it: merged it, scrapped it, raised it.
#pragma once
#include "game/data/profile/user_profile.h"

namespace Qov::GearUses {

/// The name of what the levels of a piece cost.
std::string LevelsOf(int gear);

void Note(VnUserProfile& profile, PlayerGearUse use);

/// Afterwards each piece has gone into one thing at most, as if one phone had done it all. What either phone has raised
/// since `before`, and still has, stays, and what it was used for is undone. Else `theirs` was first. It knew the gear
/// as it was `before`, and may have known of more that was `paid`.
void Settle(VnUserProfile& mine, VnUserProfile& theirs, const VnUserProfile& before,
            const std::vector<PlayerGain>& paid);

/// Once the gear is settled: `theirs` knows what became of all of it.
void Join(VnUserProfile& theirs, const VnUserProfile& mine);

}  // namespace Qov::GearUses
