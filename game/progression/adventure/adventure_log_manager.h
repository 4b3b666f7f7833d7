#pragma once
#include "engine/routines/task.h"
#include "game/data/profile/rpg_index.h"

namespace Varnholt {

/// The player's way through the campaign, with its rewards.
class AdventureLogManager {
public:
  /// The last stage that was completed.
  static RpgIndex GetMedal();
  /// None before the log has its screen.
  static bool HasPassLevel(const RpgIndex&) { return false; }
  /// By their numbers.
  static Task<std::vector<int>> GetListClaimedAsync();
};

}  // namespace Varnholt
