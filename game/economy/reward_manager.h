#pragma once
#include "engine/assets/asset.h"
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "game/core/singleton.h"
#include "game/data/game_resource.h"

namespace Varnholt {

/// Shows the player what was just received, and knows which new heroes still wait to be shown.
class RewardManager : public Singleton<RewardManager> {
public:
  /// It grants nothing. `acClose` runs when the player has seen them, or when they can't be shown.
  Task<> ShowListReward(std::vector<GameResource> listRewards, Callback<> acClose = nullptr);

  /// A hero waits once, however often it is named.
  void StoreUnlockHero(int heroId);
  bool CheckUnlockHero() const { return !_queueUnlockHeroIds.empty(); }
  /// Takes the hero who has waited longest; `cb` runs when it has been shown, and never when nobody waits.
  void ShowUnlockHero(Callback<> cb = nullptr);

private:
  AssetId<Node> showRewardPanelRef;
  FIELDS(RewardManager, showRewardPanelRef)

  std::vector<int> _queueUnlockHeroIds;
};

}  // namespace Varnholt
