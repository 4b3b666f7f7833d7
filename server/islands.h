#pragma once
#include "game/data/battle_records.h"
#include "game/data/user_profile.h"
#include "server/routes.h"

namespace Server {

using namespace Qov;

/// A base as raiders see it, and back.
PlayerFormation FormationOf(Call& call, int64_t player);
void SetFormation(VnUserProfile& profile, const PlayerFormation& formation);

PlayerProfileOverview OverviewOf(Call& call, int64_t player);

/// Those who always live near by; made anew when a designer changed them.
void SettleIslanders(Call& call);

}  // namespace Server
