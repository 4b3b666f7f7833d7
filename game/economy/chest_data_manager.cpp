#include "game/economy/chest_data_manager.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/helpers/random_helper.h"
#include "game/core/popups/loading_fx.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_manager.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

using Qov::ProfileSyncTag;
using Qov::QovApp;

namespace {

constexpr int firstHeroShard = int(CurrencyType::RandomShard), lastHeroShard = int(CurrencyType::ShardGear) - 1;

void MergeReward(std::vector<GameResource>& rewards, const GameResource& reward) {
  auto same = std::ranges::find_if(rewards, [&](const GameResource& other) {
    return other.itemCategory == reward.itemCategory && other.id == reward.id;
  });
  if (same == rewards.end()) return rewards.push_back(reward);
  same->amount = Holdable(int64_t(same->amount) + reward.amount);
}

/// The currencies for any of which this one stands; none when it stands for itself.
std::vector<int> ChoicesFor(const GameResource& reward) {
  if (reward.itemCategory != ItemCategory::Currency) return {};
  const auto type = CurrencyType(reward.id);
  if (type == CurrencyType::ShardGear || type == CurrencyType::ScrollSmith)
    return {reward.id + 3, reward.id + 4, reward.id + 2, reward.id + 1};
  std::vector<int> shards;
  if (type == CurrencyType::RandomShard)
    for (const auto& hero : HeroCollectionManager::Instance()->MyHeroes()) shards.push_back(firstHeroShard + hero->id);
  return shards;
}

/// One list of rewards on its way to being ready.
struct RewardPreparation {
  bool concat = true;
  ProcessRewardResult result;
  std::vector<GameResource> gears, boxes;  // for the backend

  void Take(const GameResource& reward) {
    if (const std::vector<int> choices = ChoicesFor(reward); !choices.empty()) {
      for (int i = 0; i < reward.amount; ++i) Take({ItemCategory::Currency, RandomHelper::SelectRandom(choices), 1});
    } else if (reward.itemCategory == ItemCategory::Chest) {
      for (int i = 0; i < reward.amount; ++i)
        for (const GameResource& inside : ChestDataManager::RandomChest(reward.id)) Take(inside);
    } else if (reward.itemCategory == ItemCategory::Gear) {
      (reward.processed ? result.rewards : gears).push_back(reward);
    } else if (reward.itemCategory == ItemCategory::Gacha) {
      boxes.push_back(reward);
    } else {
      concat ? MergeReward(result.rewards, reward) : result.rewards.push_back(reward);
    }
  }

  Task<> OpenBoxes() {
    while (!boxes.empty()) {
      const GameResource box = boxes.front();
      ShowWaiting(true);
      const auto opened = co_await QovApp::Instance().shopService.OpenGachaBox(box.id, box.amount);
      ShowWaiting(false);
      if (!opened) co_return Miss(boxes);
      boxes.erase(boxes.begin());
      QovApp::Instance().profile->SetOpenGachaCount(box.id, opened->openCount);
      for (const GameResource& inside : opened->resources) Take(inside);
    }
  }

  Task<> CreateGears() {
    if (gears.empty()) co_return;
    std::vector<int> models;
    for (const GameResource& gear : gears) models.push_back(gear.id);
    ShowWaiting(true);
    const auto made = co_await QovApp::Instance().shopService.CreateGears(std::move(models));
    ShowWaiting(false);
    if (!made || made->size() != gears.size()) co_return Miss(gears);
    for (size_t i = 0; i < gears.size(); ++i) {
      gears[i].gear = std::make_shared<PlayerGearViewModel>((*made)[i]);
      gears[i].processed = true;
      result.rewards.push_back(gears[i]);
      Qov::ServerLogIngression::EnqueueLog("Update", "GearLimitBreak", "Hero", {{"GearId", (*made)[i].id}});
    }
  }

  void Miss(const std::vector<GameResource>& rewards) {
    result.isSuccess = false;
    result.missing.insert(result.missing.end(), rewards.begin(), rewards.end());
  }

  static void ShowWaiting(bool state) {
    if (LoadingFX::Exists()) LoadingFX::Instance()->ToggleLoading(state);
  }
};

}  // namespace

Task<ProcessRewardResult> ChestDataManager::ProcessAndClaimRewards(std::vector<GameResource> rewards,
                                                                   std::string location, std::string eventIc) {
  const std::string player = QovApp::Instance().id;
  ProcessRewardResult result = co_await PreprocessListReward(std::move(rewards));
  result.isSuccess &= QovApp::Instance().id == player;
  if (result.isSuccess) HandleRewards(result.rewards, location, eventIc);
  co_return result;
}

Task<ProcessRewardResult> ChestDataManager::PreprocessListReward(std::vector<GameResource> rewards, bool concat) {
  RewardPreparation preparation{concat};
  for (const GameResource& reward : rewards) preparation.Take(reward);
  co_await preparation.OpenBoxes();
  co_await preparation.CreateGears();
  std::vector<GameResource>& ready = preparation.result.rewards;
  std::erase_if(ready, [](const GameResource& reward) { return reward.amount == 0; });
  std::ranges::stable_sort(ready, {}, [](const GameResource& one) { return std::pair(one.itemCategory, one.id); });
  co_return std::move(preparation.result);
}

// ---- paying

void ChestDataManager::HandleRewards(const std::vector<GameResource>& rewards, const std::string& location,
                                     const std::string& eventIc) {
  for (const GameResource& reward : rewards) HandleReward(reward, location, eventIc);
  QovApp::Instance().SyncChangedData();
}

void ChestDataManager::HandleReward(const GameResource& reward, const std::string& location,
                                    const std::string& eventIc) {
  Log("Handle Reward: " + ToJson(reward));
  QovApp& app = QovApp::Instance();
  if (reward.itemCategory == ItemCategory::Currency) {
    CurrencyManager::Instance()->AddListCurrency({reward}, location, eventIc);
    if (reward.id > firstHeroShard && reward.id <= lastHeroShard)
      UnlockHeroByShards(reward.id - firstHeroShard, location, eventIc);
  } else if (reward.itemCategory == ItemCategory::Character) {
    if (HeroCollectionManager::Instance()->IsUnlockedHero(reward.id)) return;
    HeroCollectionManager::Instance()->AddHero({reward});
    if (GameEventManager::Exists())
      if (GameEvent* event = GameEventManager::Instance()->onHeroListUpdate.Get()) event->Raise();
    app.SyncChangedData(ProfileSyncTag::Heroes);
  } else if (reward.itemCategory == ItemCategory::Gear && reward.gear) {
    std::vector<PlayerGearViewModel>& owned = app.profile->gears;
    if (std::ranges::find(owned, reward.gear->id, &PlayerGearViewModel::id) != owned.end()) return;
    owned.push_back(*reward.gear);
    GearManager::Instance()->Setup(*app.profile);
    app.SyncChangedData(ProfileSyncTag::Heroes);
    EventDispatcher::PostEvent(EventID::ObtainGear, this);
  }
}

void ChestDataManager::UnlockHeroByShards(int heroId, const std::string& location, const std::string& eventIc) {
  if (HeroCollectionManager::Instance()->IsUnlockedHero(heroId)) return;
  const std::string event = eventIc + "_unlock_hero";
  const int price = Qov::RemoteConfigSDK::Values().amountShardUnlockHero;
  if (!CurrencyManager::Instance()->RemoveCurrency(CurrencyType(firstHeroShard + heroId), price, location, event))
    return;
  HandleReward({ItemCategory::Character, heroId, 1}, location, event);
  QovApp::Instance().MarkProfileChange(ProfileSyncTag::Heroes, true);
  if (RewardManager::Exists()) RewardManager::Instance()->StoreUnlockHero(heroId);
  CoreAnalytic::SafeLogEvent(
      false, EventName::unlock_hero,
      {{EventParam::income_location, location}, {EventParam::income_event, eventIc}, {EventParam::hero_id, heroId}});
  CoreAnalytic::SafeLogEvent(false, EventName::resource_income,
                             {{EventParam::income_location, location},
                              {EventParam::income_event, eventIc},
                              {EventParam::resource_type, "character"},
                              {EventParam::resource_value, heroId}});
}

}  // namespace Varnholt
