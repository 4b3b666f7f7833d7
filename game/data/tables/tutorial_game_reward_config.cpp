/*
 * Builds the rewards of a tutorial battle: the fixed lists are copied, and for the first battle
 * the first gear that GearManager lists is added, wrapped in a profile record.
 */
#include "game/data/tables/tutorial_game_reward_config.h"

#include "game/data/profile/profile_records.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

static GameResource RewardOf(const GearData& gear) {
  auto record = std::make_shared<PlayerGearViewModel>();
  // id names this one piece of gear, gearId its entry in the gear data.
  record->id = gear.uniqueID;
  record->gearId = gear.id;
  record->iconName = gear.iconName;
  record->level = gear.level;
  record->rarity = gear.GearRarity();
  record->mergeRarity = gear.mergeRarity;
  return {ItemCategory::Gear, gear.id, 1, std::nullopt, std::move(record), true};
}

std::vector<GameResource> TutorialGameRewardConfig::GetCompleteReward(bool isFtue) const {
  if (!isFtue) return completePvpRewards;
  std::vector<GameResource> rewards = completeFtueRewards;
  const GearList& gears = GearManager::Instance()->GetAllItemGear();
  // Without any gear the fixed rewards stand alone; front() on an empty list would be undefined.
  if (!gears.empty()) rewards.push_back(RewardOf(*gears.front()));
  return rewards;
}

}  // namespace Varnholt
