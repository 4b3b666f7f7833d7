#pragma once
#include "engine/routines/task.h"
#include "game/data/game_resource.h"
#include "game/data/profile/rpg_index.h"

namespace Varnholt {

struct AdventureLogLevelData;

/// How far the player has come in the adventure log, and which of its levels have been claimed.
class AdventureLogManager {
public:
  /// The last stage of the campaign that was completed.
  static RpgIndex GetMedal();
  /// Whether the player has completed the stage at that place.
  static bool HasPassLevel(const RpgIndex& index);

  // The claimed levels, by their numbers.
  static Task<std::vector<int>> GetListClaimedAsync();
  static std::vector<int> GetListClaimed();
  /// Also when that happened on another device a moment ago.
  static bool HasClaimed(int level);
  /// The level that can be claimed now and pays a hero whom the player lacks: this one, or with 0 any. 0 if there is
  /// none.
  static int LevelWithHero(int heroId);

  /// Only notes it down, inside the call.
  static Task<bool> ClaimReward(int level);
  /// What the player got for it; none when it could not be had, or was claimed before.
  static Task<std::optional<std::vector<GameResource>>> PayReward(AdventureLogLevelData level);
};

}  // namespace Varnholt
