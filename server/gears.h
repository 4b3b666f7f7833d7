#pragma once
#include "game/data/profile_records.h"
#include "server/routes.h"

namespace Server {

using namespace Varnholt;

struct CreateGearsCommand : UpperCaseRecord {
  std::vector<int> gearIds;  // of models
  FIELDS(CreateGearsCommand, gearIds)
};
struct ValidateGearsCommand : UpperCaseRecord {
  std::vector<int> playerGearIds;
  FIELDS(ValidateGearsCommand, playerGearIds)
};

using PlayerGears = std::vector<PlayerGearViewModel>;

/// One new piece for each model, in order.
PlayerGears CreateGears(Call& call, const CreateGearsCommand& command);
/// Those that were made here for this player, unless they have left the profile since.
PlayerGears ValidateGears(Call& call, const ValidateGearsCommand& command);

/// What a sync makes of the player's gear: what has left doesn't come back with an old change.
PlayerGears KeepGears(Call& call, const PlayerGears& before, PlayerGears after);

}  // namespace Server
