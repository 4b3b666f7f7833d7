#pragma once
#include "engine/assets/asset.h"
#include "game/data/game_resource.h"

namespace Varnholt {

/// What the battles of the tutorial pay.
class TutorialGameRewardConfig : public Asset {
public:
  std::vector<GameResource> completeFtueRewards;  // of the first battle
  std::vector<GameResource> completePvpRewards;   // of the first raid

  /// Copies, for the caller to change. The first battle also shows the gear that the player began with.
  std::vector<GameResource> GetCompleteReward(bool isFtue) const;

private:
  FIELDS(TutorialGameRewardConfig, completeFtueRewards, completePvpRewards)
};

}  // namespace Varnholt
