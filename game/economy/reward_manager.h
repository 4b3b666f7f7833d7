#pragma once
#include "engine/events/callback.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Shows the player what was just received, and knows which new heroes still wait to be shown.
class RewardManager : public Singleton<RewardManager> {
public:
  /// A hero waits once, however often it is named.
  void StoreUnlockHero(int heroId);
  bool CheckUnlockHero() const { return !_queueUnlockHeroIds.empty(); }
  /// Takes the hero who has waited longest; `cb` runs when it has been shown, and never when nobody waits.
  void ShowUnlockHero(Callback<> cb = nullptr);

private:
  FIELDS(RewardManager)

  std::vector<int> _queueUnlockHeroIds;
};

}  // namespace Varnholt
