#include "game/economy/rewards/show_gacha_reward_panel.h"

#include "game/core/events/event_dispatcher.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/reward_manager.h"

namespace Varnholt {

Task<ProcessRewardResult> ShowGachaRewardPanel::ProcessGacha(ChestType chestType, int amount) {
  const GameResource box{ItemCategory::Gacha, int(chestType), amount};
  ProcessRewardResult result = co_await ChestDataManager::Instance()->PreprocessListReward({box}, false);
  EventDispatcher::PostEvent(EventID::OpenGachaSuccess, this);
  co_return result;
}

Task<> ShowGachaRewardPanel::OpenGacha(std::vector<GameResource> rs, ChestType, GameResource, bool, bool) {
  ChestDataManager::Instance()->HandleRewards(rs, "gacha_result_scene", "open_chest");
  RewardManager::Instance()->ShowListReward(std::move(rs));
  co_return;
}

}  // namespace Varnholt
