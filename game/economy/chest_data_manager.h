#pragma once
#include "game/core/singleton.h"
#include "game/data/game_resource.h"

namespace Varnholt {

struct ProcessRewardResult {
  bool isSuccess = true;
  std::vector<GameResource> rewards;  // as they were paid: equal ones are one
};

/// Pays rewards to the player, whatever they are. `location` and the event beside it tell the reports where and why.
class ChestDataManager : public Singleton<ChestDataManager> {
public:
  /// New gear is made by the backend. When that fails, nothing is paid.
  Task<ProcessRewardResult> ProcessAndClaimRewards(std::vector<GameResource> rewards, std::string location,
                                                   std::string eventIc);
  Task<ProcessRewardResult> PreprocessListReward(std::vector<GameResource> rewards);
  void HandleReward(const GameResource& reward, const std::string& location, const std::string& eventIc);

private:
  FIELDS(ChestDataManager)
};

}  // namespace Varnholt
