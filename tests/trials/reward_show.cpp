/*
 * Opens the reward screens with made-up contents. Each button builds its rewards from fixed ids or
 * from the gear table and hands them to the reward manager, with SayDone as the callback. SayDone
 * counts up one number for all the buttons, which shows that a screen reported back.
 */
#include "tests/trials/reward_show.h"

#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/data/profile/profile_records.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_manager.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

// Twelve fixed entries and eight pieces of gear, twenty in all. The gear table must not be empty.
static std::vector<GameResource> MixedRewards() {
  const std::vector<GearModel>& gears = CacheGameConfigs::Get().gearConfigs.gears;
  std::vector<GameResource> rewards;
  for (const auto& [id, amount] : std::initializer_list<std::pair<int, int>>{{1, 12500},
                                                                             {2, 60},
                                                                             {3, 840},
                                                                             {4, 2300},
                                                                             {20001, 12},
                                                                             {40001, 2},
                                                                             {60001, 1},
                                                                             {30002, 25},
                                                                             {10002, 5},
                                                                             {5, 3},
                                                                             {7, 1},
                                                                             {10, 4}})
    rewards.push_back({.id = id, .amount = amount});
  // Spreads eight picks evenly from the first model to the last: of 50 models it takes 0, 7, 14
  // and so on up to 49.
  for (size_t i = 0; i < 8; ++i) rewards.push_back({ItemCategory::Gear, gears[i * (gears.size() - 1) / 7].id, 1});
  // Brings the last piece of gear into fifth place, so that a list of five already shows one.
  std::swap(rewards[4], rewards[19]);
  return rewards;
}

void RewardShow::OnStart() { message->SetText(""); }

void RewardShow::SayDone() { message->SetText("Seen " + std::to_string(++timesDone)); }

void RewardShow::List(int count) {
  std::vector<GameResource> rewards = MixedRewards();
  // Cuts the list to its first entries; a count above 20 would fill up with default ones.
  rewards.resize(size_t(count));
  RewardManager::Instance()->ShowListReward(rewards, false, {this, &RewardShow::SayDone});
}

void RewardShow::Shards() {
  const std::vector<GameResource> shards = {{.id = 10003, .amount = 40}};
  // Comes before the list is shown, because the hero made from the shards is to wait in it.
  ChestDataManager::Instance()->HandleRewards(shards, "cheat", "cheat");
  RewardManager::Instance()->ShowListReward(shards, false, {this, &RewardShow::SayDone});
}

void RewardShow::Heroes(int first, int second) {
  // Both heroes are stored first, and a single call then shows them.
  RewardManager::Instance()->StoreUnlockHero(first);
  RewardManager::Instance()->StoreUnlockHero(second);
  RewardManager::Instance()->ShowUnlockHero({this, &RewardShow::SayDone});
}

void RewardShow::Gears(int count) {
  const std::vector<GearModel>& models = CacheGameConfigs::Get().gearConfigs.gears;
  GearList gears;
  for (int i = 0; i < count; ++i) {
    // Evenly spread as in MixedRewards: five of 41 models are 0, 10, 20, 30 and 40. The divisor is
    // count - 1, so a count of 1 is not allowed.
    const GearModel& model = models[size_t(i) * (models.size() - 1) / size_t(count - 1)];
    // Merge rarities are numbered in hundreds, so an initial rarity of 2 becomes 200.
    const int rarity = int(model.initialRarity) * 100;
    // The ids start at 1 and differ within the list, even where the same model is picked twice.
    const PlayerGearViewModel gear{.id = i + 1, .gearId = model.id, .level = 1, .mergeRarity = GearMergeRarity(rarity)};
    gears.push_back(GearManager::Instance()->CreateGearFromRemote({}, gear));
  }
  RewardManager::Instance()->ShowSummaryGearReward(gears, {this, &RewardShow::SayDone});
}

void RewardShow::Features() {
  RewardManager::Instance()->ShowListReward({{.id = 2, .amount = 50}}, false, {this, &RewardShow::SayDone}, true,
                                            {"League", "Base"});
}

}  // namespace Varnholt
