#include "game/economy/chest_data_manager.h"

#include "game/backend/qov_app.h"
#include "game/core/events/game_event_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

Task<ProcessRewardResult> ChestDataManager::ProcessAndClaimRewards(std::vector<GameResource> rewards,
                                                                   std::string location, std::string eventIc) {
  ProcessRewardResult result = co_await PreprocessListReward(std::move(rewards));
  if (!result.isSuccess) co_return result;
  for (const GameResource& reward : result.rewards) HandleReward(reward, location, eventIc);
  QovApp::Instance().SyncChangedData();
  co_return result;
}

Task<ProcessRewardResult> ChestDataManager::PreprocessListReward(std::vector<GameResource> rewards) {
  ProcessRewardResult result;
  std::vector<GameResource> gears;
  std::vector<int> models;
  for (GameResource& reward : rewards) {
    auto equal = [&](const GameResource& other) {
      return other.itemCategory == reward.itemCategory && other.id == reward.id;
    };
    if (reward.itemCategory == ItemCategory::Gear)
      reward.processed ? result.rewards.push_back(reward) : (gears.push_back(reward), models.push_back(reward.id));
    else if (auto same = std::ranges::find_if(result.rewards, equal); same != result.rewards.end())
      same->amount = Holdable(int64_t(same->amount) + reward.amount);
    else
      result.rewards.push_back(reward);
  }
  if (gears.empty()) co_return result;

  const auto made = co_await QovApp::Instance().shopService.CreateGears(std::move(models));
  result.isSuccess = made && made->size() == gears.size();
  for (size_t i = 0; result.isSuccess && i < gears.size(); ++i) {
    gears[i].gear = std::make_shared<PlayerGearViewModel>((*made)[i]);
    gears[i].processed = true;
    result.rewards.push_back(gears[i]);
  }
  co_return result;
}

void ChestDataManager::HandleReward(const GameResource& reward, const std::string& location,
                                    const std::string& eventIc) {
  QovApp& app = QovApp::Instance();
  if (reward.itemCategory == ItemCategory::Currency) {
    CurrencyManager::Instance()->AddListCurrency({reward}, location, eventIc);
  } else if (reward.itemCategory == ItemCategory::Character) {
    HeroCollectionManager::Instance()->AddHero({reward});
    if (GameEventManager::Exists())
      if (GameEvent* event = GameEventManager::Instance()->onHeroListUpdate.Get()) event->Raise();
    app.SyncChangedData(ProfileSyncTag::Heroes);
  } else if (reward.itemCategory == ItemCategory::Gear && reward.gear) {
    app.profile->gears.push_back(*reward.gear);
    GearManager::Instance()->Setup(*app.profile);
    app.SyncChangedData(ProfileSyncTag::Heroes);
  }
}

}  // namespace Varnholt
