#include "game/startup/data_loader.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/combat/skill_effect.h"
#include "game/data/cache_game_configs.h"
#include "game/data/drop_configs.h"
#include "game/data/hero_detail_config.h"
#include "game/data/profile_records.h"
#include "game/data/service_container.h"
#include "game/gear/gear_manager.h"
#include "game/progression/adventure_log_data.h"
#include "game/pve/campaign_data.h"
#include "game/pve/defender_data.h"
#include "game/pve/drop_tables.h"
#include "game/pve/game_mode_data.h"
#include "game/roguelike/roguelike_config.h"

namespace Varnholt {

namespace {

CacheGameConfigs& Cache() { return CacheGameConfigs::Get(); }
ServiceContainer& Services() { return *ServiceContainer::instance; }

void LoadCharacters(std::string_view json) {
  Cache().characters = FromJson<std::vector<GameCharacterConfig>>(json);
  DataLoader::ApplyCharactersData(Cache().characters);
}

void LoadBuildings(std::string_view json) {
  Cache().buildings = FromJson<std::vector<GameBuildingConfig>>(json);
  DataLoader::ApplyBuildingData(Cache().buildings).Forget();
}

void LoadHeroUpgrades(std::string_view json) {
  auto table = FromJson<HeroUpgradeConfigModel>(json);
  Cache().heroUpgradeLevelConfigs = std::move(table.levelUpConfigs);
  Cache().heroUpgradeRarityConfigs = std::move(table.rarityUpConfigs);
  Cache().heroUpgradeLimitBreakConfigs = std::move(table.limitBreakUpConfigs);
  Cache().heroUpgradeAwakeningConfigs = std::move(table.awakeningUpConfigs);
}

void LoadSkillSteps(std::string_view json) {
  auto rows = FromJson<std::vector<HeroSkillUpgradeLevelConfig>>(json);
  std::ranges::stable_sort(rows, {}, &HeroSkillUpgradeLevelConfig::internalCharacterSkillId);
  auto& steps = Services().heroDetailConfig->skillsUpgradeData;
  steps.clear();
  for (const HeroSkillUpgradeLevelConfig& row : rows)
    steps.push_back({{row.level1, row.level2, row.level3, row.level4}});
}

void LoadGenerals(std::string_view json) {
  auto table = FromJson<GeneralConfig>(json);
  Cache().rarityHeroLimitUpgradeConfigs = std::move(table.upgradeConfigs);
  Cache().rarityGearLimitUpgradeConfigs = std::move(table.upgradeGearConfigs);
}

void LoadGears(std::string_view json) {
  const GearConfig& table = Cache().gearConfigs = FromJson<GearConfig>(json);
  Ref<GearManager> manager = GearManager::Instance();
  manager->SetupConfig(table.gearSet, table.gearBuffs, table.gears, table.rarityUpConfigs, table.levelUpConfigs,
                       table.limitBreakConfigs, table.awakeningConfigs, GearPowerCoefficients(),
                       GearCostCoefficients());
}

void LoadChests(std::string_view json) {
  Services().chestItemDropRateConfig->Setup(FromJson<std::vector<GameChestConfigDto>>(json));
}

void LoadChestDrops(std::string_view json) {
  auto table = FromJson<GameMatchDropChestConfig>(json);
  Services().dropChestInBattleConfig->dropChestCountConfigs = std::move(table.dropChestCountConfigs);
  Services().dropChestInBattleConfig->dropChestRarityConfigs = std::move(table.dropChestRarityConfigs);
}

void LoadDrops(std::string_view json) {
  auto table = FromJson<GameDropConfigs>(json);
  Services().dataDropRateItemOnObjectDestroyed->Setup(table.buildingDrops);
  Services().dataDropRateItemOnBossDie->Setup(table.characterDrops);
  Services().dataDropRateItemOnTowerBossDie->Setup(table.towerCharacterDrops);
}

void LoadExperience(std::string_view json) {
  Services().rogueLikeConfig->dictValPerOrb[ResourceType::EXP] = FromJson<RogueLikeConfig>(json).expPerOrb;
}

void LoadCampaigns(std::string_view json) {
  Services().campaignData->ParseData(FromJson<std::vector<GameRPGLevelDto>>(json));
  Services().campaignData->OnLoadData();
}

void LoadModes(std::string_view json) {
  auto table = FromJson<AllGameModeConfigDto>(json);
  Services().bossTowerData->ParseData(table.bossTowerModes);
  Services().farmCoinData->ParseData(std::move(table.coinModes));
  Services().farmSoulData->ParseData(std::move(table.soulModes));
}

void LoadCrystalDefence(std::string_view json) {
  auto table = FromJson<DefenderConfigDto>(json);
  Services().dataTowerLevel->Parse(table.towerUpgrades);
  Services().defenderData->Parse(table.towerRounds);
}

void LoadAdventureLog(std::string_view json) {
  Services().adventureLogData->adventureLogLevelData = FromJson<std::vector<AdventureLogLevelData>>(json);
}

/// Reads a table as it is into a member of the cache.
template <auto member>
void Keep(std::string_view json) {
  auto& place = Cache().*member;
  place = FromJson<std::remove_reference_t<decltype(place)>>(json);
}

struct Table {
  std::string_view name;
  void (*load)(std::string_view json);
};

constexpr Table tables[] = {
    {"characters", LoadCharacters},
    {"hero_upgrade", LoadHeroUpgrades},
    {"hero_upgrade_skill_levels", LoadSkillSteps},
    {"generals", LoadGenerals},
    {"buildings", LoadBuildings},
    {"building_upgrade_levels", Keep<&CacheGameConfigs::buildingUpgradeLevelConfigs>},
    {"gears", LoadGears},
    {"chests", LoadChests},
    {"match_drop_chest_configs", LoadChestDrops},
    {"game_drop_config", LoadDrops},
    {"campaigns", LoadCampaigns},
    {"game_mode", LoadModes},
    {"tower_defender", LoadCrystalDefence},
    {"adventure_progression", LoadAdventureLog},
    {"rogue_like_config", LoadExperience},
    {"cards", [](std::string_view) {}},  // cards are assets; the table is for other readers
    {"game_assets", Keep<&CacheGameConfigs::gameAssetAnalyticDtos>},
    {"game_gacha", Keep<&CacheGameConfigs::gameGachaDtos>},
    {"completed_ftue_rewards", Keep<&CacheGameConfigs::completeFtueRewards>},
};

}  // namespace

void DataLoader::HandleConfig(std::string_view name, std::string_view jsonText) {
  Log("handleConfig " + std::string(name));
  for (const Table& table : tables)
    if (table.name == name) return table.load(jsonText);
}

}  // namespace Varnholt
