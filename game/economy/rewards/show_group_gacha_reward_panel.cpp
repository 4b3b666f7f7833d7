#include "game/economy/rewards/show_group_gacha_reward_panel.h"

#include "game/economy/reward_manager.h"

namespace Varnholt {

void ShowGroupGachaRewardPanel::ShowListReward(const std::vector<GameResource>& listRewards, Callback<> acClose,
                                               bool isIap, ChestType, const GameResource&) {
  RewardManager::Instance()->ShowListReward(listRewards, false, std::move(acClose), isIap);
}

}  // namespace Varnholt
