/*
 * Takes the game's tables as JSON, one per call, and hands each to the code that uses it.
 * HandleConfig looks the name up in the list of tables and runs the functions listed there. The
 * loaders parse through ReadFilled, which throws DataError when the result has nothing in it, so
 * that an empty table doesn't replace what was loaded before. Results go to the cache, to a
 * service or to a manager that must exist already. The caller decides the order of the tables, so
 * some loaders must cope with a partner that comes later.
 */
#include "game/startup/data_loader.h"

#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/combat/attacks/skill_effect.h"
#include "game/data/heroes/hero_detail_config.h"
#include "game/data/profile/profile_records.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/chapter_pay.h"
#include "game/data/tables/drop_configs.h"
#include "game/gear/gear_manager.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/home/expedition/afk_collect_controller.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/progression/event/quest_carnival_controller.h"
#include "game/progression/quests/quest_controller.h"
#include "game/progression/sign_in/daily_reward_manager.h"
#include "game/pve/campaign_data.h"
#include "game/pve/defence/defender_data.h"
#include "game/pve/drop_tables.h"
#include "game/pve/game_mode_data.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/roguelike/relics/relic_database.h"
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

/// Some row of it says something.
bool HasRows(const Type& type, void* rows) {
  // For a map one entry is enough. A list needs a row that differs from the defaults: [{}] reads
  // as one default row and counts as empty. Rows that aren't records, such as numbers, count
  // whatever their value.
  if (type.kind == Kind::Map) return type.map->size(rows) > 0;
  const Type& row = *type.element;
  for (size_t i = 0; i < type.list->size(rows); ++i)
    if (row.kind != Kind::Record || !Equal(row, type.list->at(rows, i), row.defaults)) return true;
  return false;
}

void ExpectFilled(const Type& type, void* table, std::string_view mayBeEmpty) {
  if (type.kind == Kind::List ? !HasRows(type, table) : Equal(type, table, type.defaults))
    throw DataError("there is nothing in it");
  // Only the table's own fields are looked at, not the lists inside its rows, which is why
  // characters and buildings check theirs after reading. The exception is matched by the C++ name,
  // while the message has the JSON name.
  for (const Field& field : type.fields)
    if ((field.type->kind == Kind::List || field.type->kind == Kind::Map) && field.name != mayBeEmpty &&
        !HasRows(*field.type, field.In(table)))
      throw DataError("it has no " + field.jsonName);
}

/// Almost any JSON reads as an empty table, a server's excuse too. A real one has rows in each of its lists.
template <class T>
T ReadFilled(std::string_view json, std::string_view mayBeEmpty = "") {
  T table = FromJson<T>(json);
  ExpectFilled(TypeOf<T>(), &table, mayBeEmpty);
  return table;
}

void LoadCharacters(std::string_view json) {
  auto characters = ReadFilled<std::vector<GameCharacterConfig>>(json);
  for (const GameCharacterConfig& character : characters)
    if (character.levelStats.empty()) throw DataError("character " + std::to_string(character.id) + " has no stats");
  // Stored only after every row has passed. Once this isn't empty, a building table that waits in
  // DataLoader::ApplyBuildingData can go on.
  Cache().characters = std::move(characters);
}

void LoadBuildings(std::string_view json) {
  auto buildings = ReadFilled<std::vector<GameBuildingConfig>>(json);
  for (const GameBuildingConfig& building : buildings)
    if (building.levels.empty()) throw DataError("building " + std::to_string(building.id) + " has no levels");
  Cache().buildings = std::move(buildings);
}

// The text isn't needed again: LoadCharacters has run just before and left the rows in the cache.
void ApplyCharacters(std::string_view) { DataLoader::ApplyCharactersData(Cache().characters); }
// Passes a copy of the cached rows and doesn't wait for the task, which can finish only once the
// characters are there.
void ApplyBuildings(std::string_view) { DataLoader::ApplyBuildingData(Cache().buildings); }

void LoadHeroUpgrades(std::string_view json) {
  auto table = ReadFilled<HeroUpgradeConfigModel>(json);
  Cache().heroUpgradeLevelConfigs = std::move(table.levelUpConfigs);
  Cache().heroUpgradeRarityConfigs = std::move(table.rarityUpConfigs);
  Cache().heroUpgradeLimitBreakConfigs = std::move(table.limitBreakUpConfigs);
  Cache().heroUpgradeAwakeningConfigs = std::move(table.awakeningUpConfigs);
}

void LoadSkillSteps(std::string_view json) {
  auto rows = ReadFilled<std::vector<HeroSkillUpgradeLevelConfig>>(json);
  // The steps don't keep the skill's id, so their position has to tell: rows for skills 30, 10 and
  // 20 are stored in the order 10, 20, 30.
  std::ranges::stable_sort(rows, {}, &HeroSkillUpgradeLevelConfig::internalCharacterSkillId);
  auto& steps = Services().heroDetailConfig->skillsUpgradeData;
  // The old steps go only after the new ones were read, so bad text doesn't lose them. Without
  // this a second load would add to them.
  steps.clear();
  for (const HeroSkillUpgradeLevelConfig& row : rows)
    steps.push_back({{row.level1, row.level2, row.level3, row.level4}});
}

void LoadGenerals(std::string_view json) {
  auto table = ReadFilled<GeneralConfig>(json);
  Cache().rarityHeroLimitUpgradeConfigs = std::move(table.upgradeConfigs);
  Cache().rarityGearLimitUpgradeConfigs = std::move(table.upgradeGearConfigs);
}

void LoadGears(std::string_view json) {
  // The reference leads to the cached table, not to a temporary, so it stays valid while the
  // manager is set up.
  const GearConfig& table = Cache().gearConfigs = ReadFilled<GearConfig>(json);
  Owner<GearManager>()->SetupConfig(table.gearSet, table.gearBuffs, table.gears, table.rarityUpConfigs,
                                    table.levelUpConfigs, table.limitBreakConfigs, table.awakeningConfigs,
                                    GearPowerCoefficients(), GearCostCoefficients());
}

void LoadChests(std::string_view json) {
  Services().chestItemDropRateConfig->Setup(ReadFilled<std::vector<GameChestConfigDto>>(json));
}

void LoadChestDrops(std::string_view json) {
  auto table = ReadFilled<GameMatchDropChestConfig>(json);
  Services().dropChestInBattleConfig->dropChestCountConfigs = std::move(table.dropChestCountConfigs);
  Services().dropChestInBattleConfig->dropChestRarityConfigs = std::move(table.dropChestRarityConfigs);
}

void LoadDrops(std::string_view json) {
  auto table = ReadFilled<GameDropConfigs>(json);
  Services().dataDropRateItemOnObjectDestroyed->Setup(table.buildingDrops);
  Services().dataDropRateItemOnBossDie->Setup(table.characterDrops);
  Services().dataDropRateItemOnTowerBossDie->Setup(table.towerCharacterDrops);
}

void LoadExperience(std::string_view json) {
  // The list named experiments may be empty without the table being refused. Only expPerOrb is
  // kept from what was read.
  Services().rogueLikeConfig->dictValPerOrb[ResourceType::EXP] =
      ReadFilled<RogueLikeConfig>(json, "experiments").expPerOrb;
}

void LoadCampaigns(std::string_view json) {
  auto chapters = ReadFilled<std::vector<GameRPGLevelDto>>(json);
  // Comes before the chapters are moved into ParseData.
  ChapterPay::Get() = ChapterPay(chapters);
  Services().campaignData->ParseData(std::move(chapters));
  Services().campaignData->OnLoadData();
  Services().adventureLogData->BuildFeatureUnlockByChapters();  // whichever table comes first
}

void LoadModes(std::string_view json) {
  auto table = ReadFilled<AllGameModeConfigDto>(json);
  Services().bossTowerData->ParseData(table.bossTowerModes);
  Services().farmCoinData->ParseData(std::move(table.coinModes));
  Services().farmSoulData->ParseData(std::move(table.soulModes));
}

void LoadCrystalDefence(std::string_view json) {
  auto table = ReadFilled<DefenderConfigDto>(json);
  Services().dataTowerLevel->Parse(table.towerUpgrades);
  Services().defenderData->Parse(table.towerRounds);
}

void LoadAdventureLog(std::string_view json) {
  Services().adventureLogData->adventureLogLevelData = ReadFilled<std::vector<AdventureLogLevelData>>(json);
  Services().adventureLogData->BuildFeatureUnlockByChapters();
}

void LoadDaily(std::string_view json) {
  auto table = ReadFilled<GameDailyData>(json);
  Owner<DailyRewardManager>()->LoadDailyRewardConfigs(std::move(table.dailyRewards));
  Owner<QuestController>()->SetupData(table.dailyQuests, table.dailyQuestPoints, table.weeklyQuestPoints);
}

void LoadEvent(std::string_view json) {
  Owner<QuestCarnivalController>()->SetupData(ReadFilled<GameCarnivalConfig>(json));
}
void LoadEarningsWhileAway(std::string_view json) {
  AfkCollectController::instance->Setup(ReadFilled<std::vector<GameAfkCollectConfig>>(json));
}
void LoadRelics(std::string_view json) {
  Owner<RelicDatabase>()->relicCardDB->Setup(ReadFilled<ExportGameRelicDbModel>(json));
}
void LoadTraining(std::string_view json) {
  Owner<TrainingHeroManager>()->LoadConfig(ReadFilled<ExportGameTraningDto>(json));
}

/// Reads a table as it is into a member of the cache.
template <auto member>
void Keep(std::string_view json) {
  // The member decides the type to read, and each one makes a plain function that fits the list of
  // tables below. A table that is refused throws before the assignment, so the old one stays.
  auto& place = Cache().*member;
  place = ReadFilled<std::remove_reference_t<decltype(place)>>(json);
}

// How one table is handled: read runs whenever its name comes, apply after it and only where
// HandleConfig allows it.
struct Table {
  std::string_view name;
  void (*read)(std::string_view json);
  void (*apply)(std::string_view json) = nullptr;  // changes what designers try out with developer tools
};

// For tables with nothing to do in read, which is called without a null check and so can't be left
// out.
constexpr auto nothing = [](std::string_view) {};

// Rows with nothing as read aren't even parsed when apply is skipped, while characters and
// buildings are still cached then. A new table needs a row here, under the name that HandleConfig
// is given.
constexpr Table tables[] = {
    {"characters", LoadCharacters, ApplyCharacters},
    {"hero_upgrade", LoadHeroUpgrades},
    {"hero_upgrade_skill_levels", LoadSkillSteps},
    {"generals", LoadGenerals},
    {"buildings", LoadBuildings, ApplyBuildings},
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
  // False only when the flag is set in a developer run; in other runs the flag has no effect.
  const bool isApplied = !dontLoadConfigInEditor || !IsDeveloperRun();
  for (const Table& table : tables) {
    // A name that isn't listed leaves no trace but the log line above.
    if (table.name != name) continue;
    // When this throws, apply isn't reached and the exception goes to the caller.
    table.read(jsonText);
    if (table.apply && isApplied) table.apply(jsonText);
  }
}

}  // namespace Varnholt
