#include "game/economy/reward_manager.h"

#include "engine/base/log.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/economy/show_reward_panel.h"

namespace Varnholt {

void RewardManager::ShowListReward(std::vector<GameResource> listRewards, bool, Callback<> acClose, bool,
                                   std::vector<std::string>) {
  LoadListPanel(std::move(listRewards), std::move(acClose));
}

void RewardManager::ShowSummaryGearReward(std::vector<std::shared_ptr<GearData>>, Callback<> acClose, bool) {
  acClose();
}

void RewardManager::ClearAllOnChangeScene() {}

Task<> RewardManager::LoadListPanel(std::vector<GameResource> listRewards, Callback<> acClose) {
  try {
    Node* model = co_await InSceneAssetManager::Instance()->LoadAssetAsync(showRewardPanelRef);
    Copy(*model)->Get<ShowRewardPanel>()->ShowListReward(listRewards, acClose);
  } catch (const Cancelled&) {
  } catch (...) {
    LogError("while rewards were shown", std::current_exception());
    acClose();
  }
}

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
