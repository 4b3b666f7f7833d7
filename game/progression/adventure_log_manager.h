#pragma once
#include "game/data/profile/rpg_index.h"

namespace Varnholt {

/// The player's way through the campaign, with its rewards.
class AdventureLogManager {
public:
  /// The last stage that was completed.
  static RpgIndex GetMedal();
};

}  // namespace Varnholt
