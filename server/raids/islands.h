#pragma once
#include "game/data/profile/battle_records.h"
#include "game/data/profile/user_profile.h"
#include "server/net/routes.h"

namespace Server {

using namespace Qov;

/// A base as raiders see it, and back.
PlayerFormation FormationOf(Call& call, int64_t player);
void SetFormation(VnUserProfile& profile, const PlayerFormation& formation);

PlayerProfileOverview OverviewOf(Call& call, int64_t player);
int AttackPower(Call& call, int64_t player);
int DefencePower(Call& call, const PlayerFormation& formation);
/// Where there is ground on that base: the place itself, or the nearest cell. None without any.
std::optional<SerializedVector3> GroundNear(const Content& content, const PlayerFormation& formation,
                                            SerializedVector3 place);

/// Notes how strong the base of the call's player is; after every change of it.
void KeepBase(Call& call);
/// Registered, with a castle.
bool HasBase(Call& call, int64_t player);

struct RaidCounts {
  int won = 0, lost = 0, held = 0;  // the last one against others
  float WinRate() const { return won ? float(won) / float(won + lost) : 0; }
};
RaidCounts CountRaids(Call& call, int64_t player);

/// Those who always live near by; made anew at every start, as the content has them.
void SettleIslanders(Call& call);
/// In a store that knew only where the bases are.
void SettleBases(Call& call);

}  // namespace Server
