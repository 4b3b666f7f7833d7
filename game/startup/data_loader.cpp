#include "game/startup/data_loader.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/combat/skill_effect.h"
#include "game/data/cache_game_configs.h"
#include "game/data/profile_records.h"
#include "game/data/service_container.h"
#include "game/pve/campaign_data.h"

namespace Varnholt {

namespace {

CacheGameConfigs& Cache() { return CacheGameConfigs::Get(); }

void LoadCharacters(std::string_view json) {
  Cache().characters = FromJson<std::vector<GameCharacterConfig>>(json);
  DataLoader::ApplyCharactersData(Cache().characters);
}

void LoadHeroUpgrades(std::string_view json) {
  auto table = FromJson<HeroUpgradeConfigModel>(json);
  Cache().heroUpgradeLevelConfigs = std::move(table.levelUpConfigs);
  Cache().heroUpgradeRarityConfigs = std::move(table.rarityUpConfigs);
  Cache().heroUpgradeLimitBreakConfigs = std::move(table.limitBreakUpConfigs);
  Cache().heroUpgradeAwakeningConfigs = std::move(table.awakeningUpConfigs);
}

void LoadGenerals(std::string_view json) {
  auto table = FromJson<GeneralConfig>(json);
  Cache().rarityHeroLimitUpgradeConfigs = std::move(table.upgradeConfigs);
  Cache().rarityGearLimitUpgradeConfigs = std::move(table.upgradeGearConfigs);
}

void LoadCampaigns(std::string_view json) {
  CampaignData& campaign = *ServiceContainer::instance->campaignData;
  campaign.ParseData(FromJson<std::vector<GameRPGLevelDto>>(json));
  campaign.OnLoadData();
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
    {"buildings", Keep<&CacheGameConfigs::buildings>},
    {"building_upgrade_levels", Keep<&CacheGameConfigs::buildingUpgradeLevelConfigs>},
    {"hero_upgrade", LoadHeroUpgrades},
    {"generals", LoadGenerals},
    {"gears", Keep<&CacheGameConfigs::gearConfigs>},
    {"completed_ftue_rewards", Keep<&CacheGameConfigs::completeFtueRewards>},
    {"game_assets", Keep<&CacheGameConfigs::gameAssetAnalyticDtos>},
    {"game_gacha", Keep<&CacheGameConfigs::gameGachaDtos>},
    {"campaigns", LoadCampaigns},
};

}  // namespace

void DataLoader::HandleConfig(std::string_view name, std::string_view jsonText) {
  Log("handleConfig " + std::string(name));
  for (const Table& table : tables)
    if (table.name == name) return table.load(jsonText);
}

}  // namespace Varnholt
