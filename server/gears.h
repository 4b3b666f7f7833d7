#pragma once
#include "game/data/profile/profile_records.h"
#include "server/routes.h"

namespace Server {

using namespace Qov;
using PlayerGears = std::vector<PlayerGearViewModel>;

// A new piece for the player, with an id that no other has.
PlayerGearViewModel NewGear(Call& call, int modelId);
PlayerGearViewModel NewGear(Call& call, GameRarity rarity);

/// What a sync makes of the player's gear: what has left doesn't come back with an old change.
PlayerGears KeepGears(Call& call, const PlayerGears& before, PlayerGears after);

}  // namespace Server
