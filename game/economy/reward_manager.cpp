#include "game/economy/reward_manager.h"

#include "engine/base/log.h"

namespace Varnholt {

void RewardManager::StoreUnlockHero(int heroId) {
  Log("Queue unlock hero: " + std::to_string(heroId));
  if (std::ranges::find(_queueUnlockHeroIds, heroId) == _queueUnlockHeroIds.end())
    _queueUnlockHeroIds.push_back(heroId);
}

void RewardManager::ShowUnlockHero(Callback<> cb) {
  if (!CheckUnlockHero()) return;
  _queueUnlockHeroIds.erase(_queueUnlockHeroIds.begin());
  cb();
}

}  // namespace Varnholt
