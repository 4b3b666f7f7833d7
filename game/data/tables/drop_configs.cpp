/*
 * Turns the configured chest records into the tables that chests are opened from. Setup sorts the
 * records by group and builds a ChestItemDropRate from each, whose constructor splits the contents
 * into main and bonus drops. The results are copies and don't depend on the records afterwards.
 */
#include "game/data/tables/drop_configs.h"

#include "game/data/profile/profile_records.h"

namespace Varnholt {

std::vector<float> GameChestConfigDto::BonusRate() const {
  return {bonus0Rate, bonus1Rate, bonus2Rate, bonus3Rate, bonus4Rate, bonus5Rate};
}

ChestItemDropRate::ChestItemDropRate(const GameChestConfigDto& config)
    : id(config.id), name(config.name), chestRarity(config.rarity), noBonusDropRates(config.BonusRate()) {
  for (const ChestRatioConfigDto& ratio : config.ratioConfigs) {
    // This list gets every item, whatever its part; the next lines put it into just one of the
    // other two.
    dataDropItem.push_back(ratio.item);
    auto& part = ratio.rewardPartType == ChestRewardPartType::Main ? mainDropItems : avaiableBonusDropItems;
    part.push_back({ratio.item, ratio.rate, ratio.minAmount, ratio.maxAmount});
  }
}

void ChestItemDropRateConfig::Setup(const std::vector<GameChestConfigDto>& chests) {
  // Emptied first, so that a second Setup replaces the tables instead of adding to them.
  pveDataChestDropItem.clear();
  pvpDataChestDropItem.clear();
  for (const GameChestConfigDto& chest : chests)
    (chest.group == ChestGroup::PveBattleReward ? pveDataChestDropItem : pvpDataChestDropItem).emplace_back(chest);
  // Joined once both are complete: PvE chests first, then PvP, each in the order of the input.
  dataChestDropItem = pveDataChestDropItem;
  dataChestDropItem.insert(dataChestDropItem.end(), pvpDataChestDropItem.begin(), pvpDataChestDropItem.end());
}

Map<GameRarity, float> GameMatchDropChestByBuildingRarityConfig::Weights() const {
  return {{GameRarity::Common, dropRateCommonChest},
          {GameRarity::Rare, dropRateRareChest},
          {GameRarity::Epic, dropRateEpicChest},
          {GameRarity::Legendary, dropRateLegendaryChest}};
}

}  // namespace Varnholt
