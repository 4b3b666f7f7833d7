#pragma once
#include "engine/assets/asset.h"
#include "game/data/game_resource.h"

namespace Varnholt {

struct BattlePassRewardData {
  bool hasClaimed = false;
  GameResource reward;
  FIELDS(BattlePassRewardData, hasClaimed, reward)
};

/// One level of the season, with a reward for everybody and one for whoever has the premium pass.
struct BattlePassMilestoneData {
  int level = 0;
  int amountTrophy = 0;      // to reach it
  GameResource unlockPrice;  // of the next level, while this is the last one reached
  BattlePassRewardData free, premium;

  bool IsPass() const;
  const BattlePassRewardData& RewardOf(bool isFree) const { return isFree ? free : premium; }
  FIELDS(BattlePassMilestoneData, level, amountTrophy, unlockPrice, free, premium)
};

/// The levels of the season, the first one first.
class BattlePassData : public Asset {
public:
  std::vector<BattlePassMilestoneData> milestonesData;
  FIELDS(BattlePassData, milestonesData)
};

}  // namespace Varnholt
