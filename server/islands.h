#pragma once
#include "game/data/profile/battle_records.h"
#include "game/data/profile/user_profile.h"
#include "server/routes.h"

namespace Server {

using namespace Qov;

/// A base as raiders see it, and back.
PlayerFormation FormationOf(Call& call, int64_t player);
void SetFormation(VnUserProfile& profile, const PlayerFormation& formation);

PlayerProfileOverview OverviewOf(Call& call, int64_t player);
int AttackPower(Call& call, int64_t player);
int DefencePower(Call& call, const PlayerFormation& formation);

struct RaidCounts {
  int won = 0, lost = 0, held = 0;  // the last one against others
  float WinRate() const { return won ? float(won) / float(won + lost) : 0; }
};
RaidCounts CountRaids(Call& call, int64_t player);

/// Those who always live near by; made anew at every start, as the content has them.
void SettleIslanders(Call& call);

}  // namespace Server
