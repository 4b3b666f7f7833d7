#include "game/startup/data_loader.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/input/keys.h"
#include "game/combat/attacks/skill_effect.h"
#include "game/data/heroes/hero_detail_config.h"
#include "game/data/profile/profile_records.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/drop_configs.h"
#include "game/gear/gear_manager.h"
#include "game/hero_management/training_hero_manager.h"
#include "game/home/afk_collect_controller.h"
#include "game/progression/adventure_log_data.h"
#include "game/progression/daily_reward_manager.h"
#include "game/progression/quest_carnival_controller.h"
#include "game/progression/quest_controller.h"
#include "game/pve/campaign_data.h"
#include "game/pve/defender_data.h"
#include "game/pve/drop_tables.h"
#include "game/pve/game_mode_data.h"
#include "game/roguelike/relic_card_db.h"
#include "game/roguelike/relic_database.h"
#include "game/roguelike/roguelike_config.h"

namespace Varnholt {

namespace {

CacheGameConfigs& Cache() { return CacheGameConfigs::Get(); }
ServiceContainer& Services() { return *ServiceContainer::instance; }

/// Using one that isn't there throws.
template <class T>
Ref<T> Owner() {
  return T::Instance();
}

void ApplyCharacters(std::string_view) { DataLoader::ApplyCharactersData(Cache().characters); }
void ApplyBuildings(std::string_view) { DataLoader::ApplyBuildingData(Cache().buildings); }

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
  Owner<GearManager>()->SetupConfig(table.gearSet, table.gearBuffs, table.gears, table.rarityUpConfigs,
                                    table.levelUpConfigs, table.limitBreakConfigs, table.awakeningConfigs,
                                    GearPowerCoefficients(), GearCostCoefficients());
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
  Services().adventureLogData->BuildFeatureUnlockByChapters();  // whichever table comes first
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
  Services().adventureLogData->BuildFeatureUnlockByChapters();
}

void LoadDaily(std::string_view json) {
  auto table = FromJson<GameDailyData>(json);
  Owner<DailyRewardManager>()->LoadDailyRewardConfigs(std::move(table.dailyRewards));
  Owner<QuestController>()->SetupData(table.dailyQuests, table.dailyQuestPoints, table.weeklyQuestPoints);
}

void LoadEvent(std::string_view json) {
  Owner<QuestCarnivalController>()->SetupData(FromJson<GameCarnivalConfig>(json));
}
void LoadEarningsWhileAway(std::string_view json) {
  AfkCollectController::instance->Setup(FromJson<std::vector<GameAfkCollectConfig>>(json));
}
void LoadRelics(std::string_view json) {
  Owner<RelicDatabase>()->relicCardDB->Setup(FromJson<ExportGameRelicDbModel>(json));
}
void LoadTraining(std::string_view json) {
  Owner<TrainingHeroManager>()->LoadConfig(FromJson<ExportGameTraningDto>(json));
}

/// Reads a table as it is into a member of the cache.
template <auto member>
void Keep(std::string_view json) {
  auto& place = Cache().*member;
  place = FromJson<std::remove_reference_t<decltype(place)>>(json);
}

struct Table {
  std::string_view name;
  void (*read)(std::string_view json);
  void (*apply)(std::string_view json) = nullptr;  // changes what designers try out with developer tools
};

constexpr auto nothing = [](std::string_view) {};

constexpr Table tables[] = {
    {"characters", Keep<&CacheGameConfigs::characters>, ApplyCharacters},
    {"hero_upgrade", LoadHeroUpgrades},
    {"hero_upgrade_skill_levels", LoadSkillSteps},
    {"generals", LoadGenerals},
    {"buildings", Keep<&CacheGameConfigs::buildings>, ApplyBuildings},
    {"building_upgrade_levels", Keep<&CacheGameConfigs::buildingUpgradeLevelConfigs>},
    {"gears", LoadGears},
    {"chests", LoadChests},
    {"match_drop_chest_configs", LoadChestDrops},
    {"game_drop_config", LoadDrops},
    {"adventure_progression", LoadAdventureLog},
    {"completed_ftue_rewards", Keep<&CacheGameConfigs::completeFtueRewards>},
    {"game_carnival_quest", LoadEvent},
    {"campaigns", nothing, LoadCampaigns},
    {"game_mode", nothing, LoadModes},
    {"tower_defender", nothing, LoadCrystalDefence},
    {"rogue_like_config", nothing, LoadExperience},
    {"daily_reward", nothing, LoadDaily},
    {"game_assets", nothing, Keep<&CacheGameConfigs::gameAssetAnalyticDtos>},
    {"game_gacha", nothing, Keep<&CacheGameConfigs::gameGachaDtos>},
    {"game_afk_collect", nothing, LoadEarningsWhileAway},
    {"game_relic_config", nothing, LoadRelics},
    {"game_traning", nothing, LoadTraining},
    {"cards", nothing},  // cards are assets; the table is for other readers
};

}  // namespace

void DataLoader::HandleConfig(std::string_view name, std::string_view jsonText, bool dontLoadConfigInEditor) {
  Log("handleConfig " + std::string(name));
  const bool isApplied = !dontLoadConfigInEditor || !Keyboard::AnswersShortcuts();
  for (const Table& table : tables) {
    if (table.name != name) continue;
    table.read(jsonText);
    if (table.apply && isApplied) table.apply(jsonText);
  }
}

}  // namespace Varnholt
