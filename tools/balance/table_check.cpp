#include "tools/balance/table_check.h"

#include <set>

#include "engine/data/convert.h"
#include "engine/data/json.h"
#include "game/combat/attacks/skill_effect.h"
#include "game/data/gear/gear_configs.h"
#include "game/data/tables/asset_configs.h"
#include "game/data/tables/building_configs.h"
#include "game/data/tables/drop_configs.h"
#include "game/data/tables/level_configs.h"
#include "game/data/tables/version_metadata.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/home/expedition/afk_collect_controller.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/progression/daily_tables.h"
#include "game/progression/event/carnival_tables.h"
#include "game/pve/defence/defender_data.h"
#include "game/pve/game_mode_data.h"
#include "game/roguelike/relics/relic_card_db.h"

namespace Varnholt {

namespace {

constexpr int rarities = 5, foundRarities = 4;  // nothing is found as Mythic
constexpr int gearLevels = 120, gearLimitBreaks = 12, skills = 4;
constexpr int castleId = 1, goldMinePlace = 4;
constexpr int firstLogHero = 10, lastLogHero = 12;
constexpr int calendarPlaces = 7;

std::string Text(int number) { return std::to_string(number); }

template <class Enum>
std::string Text(Enum value) {
  return EnumToText(TypeOf<Enum>(), int64_t(value));
}

/// Reads the tables strictly, and collects what is wrong.
class TableCheck {
public:
  using Texts = std::function<std::string_view(std::string_view)>;
  explicit TableCheck(const Texts& textOf) : textOf(textOf) {}

  std::vector<std::string> Run() {
    CheckVersions();
    CheckHeroUpgrades();
    CheckCharacters();
    CheckBuildings();
    CheckGears();
    CheckChests();
    CheckCampaigns();
    CheckModes();
    CheckDays();
    CheckEvent();
    CheckRelics();
    CheckAssets();
    return std::move(problems);
  }

private:
  void Expect(bool holds, const std::string& otherwise) {
    if (!holds && std::ranges::find(problems, otherwise) == problems.end()) problems.push_back(otherwise);
  }

  template <class T>
  T Read(const std::string& name) {
    T table{};
    try {
      Value value = ParseJson(textOf(name));
      ExpectKnownNames(TypeOf<T>(), value, name);
      FromValue(TypeOf<T>(), &table, value);
    } catch (const DataError& error) {
      problems.push_back("content/balance: " + name + ": " + error.what());
    }
    return table;
  }

  /// A misspelt number would silently count as 0.
  void ExpectKnownNames(const Type& type, const Value& value, const std::string& where) {
    if (type.kind == Kind::List || type.kind == Kind::Optional)
      for (const Value& item : value.Items()) ExpectKnownNames(*type.element, item, where);
    if (type.kind != Kind::Record) return;
    for (const auto& [name, member] : value.Entries()) {
      auto field = std::ranges::find_if(type.fields, [&](auto& one) { return SameIgnoringCase(one.jsonName, name); });
      if (field != type.fields.end())
        ExpectKnownNames(*field->type, member, where);
      else if (unknown.insert(type.name + name).second)
        problems.push_back("content/balance: " + where + ": nobody reads \"" + name + "\"; " + type.name +
                           " in game/data has the right names");
    }
  }

  /// Whoever looks up what is missing gets the last row, so rows are complete and ascending.
  template <class Row, class Key>
  void ExpectCount(const std::vector<Row>& rows, Key key, int first, int last, const std::string& what) {
    int next = first;
    for (const Row& row : rows)
      if (int(std::invoke(key, row)) != next++)
        return Expect(false, what + ": expected " + Text(next - 1) + ", found " + Text(int(std::invoke(key, row))));
    Expect(next == last + 1, what + " end with " + Text(next - 1) + ": go on to " + Text(last));
  }

  /// Each price is higher than the one before, but never by more than a player can follow.
  template <class Row, class Price>
  void ExpectSteadyPrices(const std::vector<Row>& rows, Price price, const std::string& what) {
    constexpr float steepest = 1.5f;
    constexpr int alwaysFair = 20;
    for (size_t i = 1; i < rows.size(); ++i) {
      int before = price(rows[i - 1]), now = price(rows[i]);
      Expect(now >= before,
             "content/balance/economy.yaml: " + what + " fall from " + Text(before) + " to " + Text(now));
      Expect(now <= std::max(before * steepest, before + alwaysFair * 1.f), "content/balance/economy.yaml: " + what +
                                                                                " jump from " + Text(before) + " to " +
                                                                                Text(now) + ": spread the cost");
    }
  }

  void CheckVersions() {
    std::set<std::string> names;
    const std::vector<GameVersionConfig> tables = Read<GameVersionMetadata>("versions").configs;
    for (const GameVersionConfig& table : tables)
      Expect(names.insert(table.name).second, "content/balance: versions: " + table.name + " is listed twice");
    Expect(!tables.empty() && tables.front().name == "characters",
           "content/balance: versions: characters come first, because the other tables speak of them");
  }

  void CheckHeroUpgrades() {
    auto generals = Read<GeneralConfig>("generals");
    for (auto* caps : {&generals.upgradeConfigs, &generals.upgradeGearConfigs})
      ExpectCount(*caps, &GameRarityLimitUpgradeConfigModel::rarity, 0, rarities - 1,
                  "content/balance: generals: rarities");
    for (const auto& cap : generals.upgradeConfigs) highestLevel = std::max(highestLevel, cap.maxLevel);

    auto upgrades = Read<HeroUpgradeConfigModel>("hero_upgrade");
    ExpectCount(upgrades.levelUpConfigs, &HeroUpgradeLevelConfigModel::level, 2, highestLevel,
                "content/balance: hero_upgrade: levels");
    ExpectCount(upgrades.rarityUpConfigs, &HeroUpgradeRarityConfigModel::rarity, 1, rarities - 1,
                "content/balance: hero_upgrade: rarities");
    int limitBreaks = generals.upgradeConfigs.empty() ? 0 : generals.upgradeConfigs.back().limitBreak;
    ExpectCount(upgrades.limitBreakUpConfigs, &HeroUpgradeLimitBreakConfigModel::limitBreak, 1, limitBreaks,
                "content/balance: hero_upgrade: limit breaks");
    ExpectSteadyPrices(upgrades.levelUpConfigs, [](auto& row) { return row.gold; }, "Coins for hero levels");
    ExpectSteadyPrices(upgrades.levelUpConfigs, [](auto& row) { return row.soul; }, "Souls for hero levels");

    auto steps = Read<std::vector<HeroSkillUpgradeLevelConfig>>("hero_upgrade_skill_levels");
    ExpectCount(steps, &HeroSkillUpgradeLevelConfig::internalCharacterSkillId, 0, skills - 1,
                "content/balance: hero_upgrade_skill_levels: skills");
  }

  void CheckCharacters() {
    auto characters = Read<std::vector<GameCharacterConfig>>("characters");
    ExpectCount(characters, &GameCharacterConfig::id, 1, int(characters.size()),
                "content/balance/heroes.yaml, monsters.yaml: ids");
    for (const GameCharacterConfig& character : characters) {
      characterIds.insert(character.id);
      if (character.characterType == GameCharacterType::Hero) CheckHero(character);
      Expect(!character.levelStats.empty() && character.levelStats.front().hp > 0,
             "content/balance/roles.yaml: " + character.name + " has no health");
    }
    Expect(!characters.empty() && characters.front().initialRarity == GameRarity::Common,
           "content/balance/heroes.yaml: hero 1 must be Common, because new profiles hold it as that");
  }

  void CheckHero(const GameCharacterConfig& hero) {
    const std::string who = "content/balance/heroes.yaml: " + hero.name;
    ExpectCount(hero.levelStats, &GameCharacterLevelStatConfig::level, 1, highestLevel, who + ": levels");
    const GameCharacterLevelStatConfig* before = nullptr;
    for (const GameCharacterLevelStatConfig& level : hero.levelStats) {
      Expect(level.attackPower > 0 && level.hpPower > 0, who + " has no power at level " + Text(level.level));
      Expect(!before || (level.hp > before->hp && level.attackDamage > before->attackDamage),
             who + " gains nothing with level " + Text(level.level) + ": let heroes grow faster in player.yaml");
      before = &level;
    }
    auto isSkill = [](const GameCharacterSkillConfig& skill) {
      return skill.skillType != GameHeroSkillType::Awake && !skill.levels.empty() && skill.levels.front().level == 1;
    };
    Expect(std::ranges::count_if(hero.skills, isSkill) == skills,
           who + " needs " + Text(skills) + " skills with a level 1");
    for (int step = 1; step <= 5; ++step)
      Expect(!hero.GetLimitBreakSkillSlug(GameLimitBreak(step)).empty(),
             who + " needs a card for limit break " + Text(step));
  }

  void CheckBuildings() {
    auto buildings = Read<std::vector<GameBuildingConfig>>("buildings");
    if (buildings.size() <= goldMinePlace) return Expect(false, "content/balance/buildings.yaml: too few buildings");
    Expect(buildings.front().id == castleId, "content/balance/buildings.yaml: the castle comes first and has id 1");
    Expect(buildings[goldMinePlace].gameResourceType == BuildingResourceType::Gold,
           "content/balance/buildings.yaml: the gold mine must be the fifth");
    castleLevels = int(buildings.front().levels.size());
    for (const GameBuildingConfig& building : buildings) {
      ExpectCount(building.levels, &GameBuildingLevelConfig::level, 1, castleLevels,
                  "content/balance/buildings.yaml: " + building.name + ": levels");
      for (const GameBuildingLevelConfig& level : building.levels)
        for (int unit : level.unitSpawnIds)
          Expect(characterIds.contains(unit), "content/balance/buildings.yaml: " + building.name + " sends character " +
                                                  Text(unit) + ", who doesn't exist");
    }
    auto prices = Read<std::vector<BuildingUpgradeLevelConfigModel>>("building_upgrade_levels");
    ExpectCount(prices, &BuildingUpgradeLevelConfigModel::level, 2, castleLevels,
                "content/balance: building_upgrade_levels: levels");
    ExpectSteadyPrices(prices, [](auto& row) { return row.gold; }, "Coins for castle levels");
    ExpectSteadyPrices(prices, [](auto& row) { return row.wood; }, "Wood for castle levels");
  }

  void CheckGears() {
    auto gears = Read<GearConfig>("gears");
    ExpectCount(gears.levelUpConfigs, &GearUpgradeLevelConfig::level, 1, gearLevels, "content/balance: gears: levels");
    ExpectCount(gears.limitBreakConfigs, &GameGearUpgradeLimitBreakConfig::limitBreak, 0, gearLimitBreaks - 1,
                "content/balance: gears: limit breaks");
    ExpectSteadyPrices(gears.levelUpConfigs, [](auto& row) { return row.resource.amount; }, "Coins for gear levels");
    std::set<int> buffs, sets;
    for (const GearBuffModel& buff : gears.gearBuffs) buffs.insert(buff.id);
    for (const GearSetModel& set : gears.gearSet) {
      sets.insert(set.id);
      Expect(!set.buffId || buffs.contains(*set.buffId),
             "content/balance/gears.yaml: the set " + set.name + " has an unknown effect");
    }
    std::set<std::pair<GearType, GameRarity>> kinds;
    for (const GearModel& gear : gears.gears) {
      const std::string who = "content/balance/gears.yaml: " + gear.name;
      Expect(gear.initialRarity >= GameRarity::Common && gear.initialRarity <= GameRarity::Legendary,
             who + " must begin as Common to Legendary; its upgrades have no price otherwise");
      Expect(sets.contains(gear.gearSetId), who + " belongs to no set");
      for (int buff : {gear.commonBuffId, gear.rareBuffId, gear.epicBuffId, gear.legendaryBuffId, gear.mythicBuffId})
        Expect(buffs.contains(buff), who + " has an unknown buff");
      kinds.emplace(gear.slot, gear.initialRarity);
      gearIds.insert(gear.id);
    }
    Expect(kinds.size() == 4 * foundRarities,
           "content/balance/gears.yaml: each slot needs a piece of each rarity from Common to Legendary, so that "
           "chests can hold one");
    std::set<GearMergeRarity> merged;
    for (const GameGearMergeFormular& merge : gears.mergeFomulars)
      Expect(merged.insert(merge.base).second,
             "content/balance/gears.yaml: " + Text(merge.base) + " has two merges; only the first would count");
  }

  void CheckChests() {
    std::set<std::pair<ChestGroup, GameRarity>> kinds;
    for (const GameChestConfigDto& chest : Read<std::vector<GameChestConfigDto>>("chests")) {
      kinds.emplace(chest.group, chest.rarity);
      Expect(!chest.ratioConfigs.empty(), "content/balance/loot.yaml: the " + chest.name + " is empty");
    }
    Expect(kinds.size() == 2 * foundRarities,
           "content/balance/loot.yaml: campaign and raids need a chest of each rarity");

    auto counts = Read<GameMatchDropChestConfig>("match_drop_chest_configs");
    ExpectCount(counts.dropChestCountConfigs, &GameMatchDropChestByBuildingLevelConfig::level, 1, castleLevels,
                "content/balance/loot.yaml: chests by castle level");
    ExpectCount(counts.dropChestRarityConfigs, &GameMatchDropChestByBuildingRarityConfig::rarity, 0, foundRarities - 1,
                "content/balance/loot.yaml: chests by rarity");

    auto drops = Read<GameDropConfigs>("game_drop_config");
    Expect(!drops.buildingDrops.empty() && !drops.characterDrops.empty() && !drops.towerCharacterDrops.empty(),
           "content/balance/loot.yaml: buildings, bosses and bosses of the tower need drops; the first of each stands "
           "in for unknown "
           "ones");
    for (const DropRateItemInLevelDto& drop : drops.buildingDrops) ExpectItems(drop);
    for (const DropCharacterRateItemInLevelDto& drop : drops.characterDrops) {
      ExpectItems(drop);
      Expect(characterIds.contains(drop.characterId),
             "content/balance/loot.yaml: " + drop.characterName + " drops things but doesn't exist");
    }
  }
  template <class Drop>
  void ExpectItems(const Drop& drop) {
    Expect(!drop.dropRateItems.empty(),
           "content/balance/loot.yaml: nothing can drop from level " + Text(drop.fromLevel) + " on");
  }

  void CheckCampaigns() {
    auto campaign = Read<std::vector<GameRPGLevelDto>>("campaigns");
    chapters = int(campaign.size());
    ExpectCount(campaign, &GameRPGLevelDto::level, 0, chapters - 1, "content/balance/campaign.yaml: chapters");
    for (const GameRPGLevelDto& chapter : campaign) {
      const std::string where = "content/balance/campaign.yaml: " + chapter.name;
      if (chapter.routes.empty() || chapter.routes.front().rounds.empty())
        return Expect(false, where + " has no stages");
      for (const GamePVERoundDto& stage : chapter.routes.front().rounds) {
        Expect(!stage.mapName.empty() && !stage.winRewards.empty(),
               where + ": stage " + stage.name + " needs a map and rewards");
        Expect((stage.survivalTime > 0) == (stage.mapType == CampaignMapType::Survival),
               where + ": stage " + stage.name + " needs a time exactly when it is for survival");
      }
    }
  }

  void CheckModes() {
    auto modes = Read<AllGameModeConfigDto>("game_mode");
    for (auto* levels : {&modes.bossTowerModes, &modes.coinModes, &modes.soulModes})
      ExpectCount(*levels, &GameModeConfigDto::level, 1, std::max(1, int(levels->size())),
                  "content/balance: game_mode: levels");
    ExpectPaid(modes.coinModes, CurrencyType::Coin);
    ExpectPaid(modes.soulModes, CurrencyType::Soul);

    auto defence = Read<DefenderConfigDto>("tower_defender");
    ExpectCount(defence.towerRounds, &GameTowerDefenderRoundDto::round, 0,
                std::max(0, int(defence.towerRounds.size()) - 1), "content/balance: tower_defender: rounds");
    ExpectCount(defence.towerUpgrades, &GameTowerDefenderUpgradeConfigDto::level, 1,
                std::max(1, int(defence.towerUpgrades.size())), "content/balance: tower_defender: levels");
    CheckAdventureLog();
  }
  /// Monsters of a rush drop shares of its reward.
  void ExpectPaid(const std::vector<GameModeConfigDto>& levels, CurrencyType currency) {
    for (const GameModeConfigDto& level : levels)
      Expect(std::ranges::count(level.winRewards, int(currency), &GameResource::id) == 1,
             "content/balance/modes.yaml: " + level.name + " must pay " + Text(currency));
  }
  /// Its screen has places for these heroes and features alone.
  void CheckAdventureLog() {
    const std::string where = "content/balance/modes.yaml: adventure_log: ";
    auto levels = Read<std::vector<AdventureLogLevelData>>("adventure_progression");
    ExpectCount(levels, &AdventureLogLevelData::level, 1, chapters - 1, where + "levels");
    ExpectCount(levels, &AdventureLogLevelData::unlockChapter, 1, chapters - 1, where + "chapters");
    std::vector<std::string> features;
    for (const AdventureLogLevelData& level : levels) {
      features.insert(features.end(), level.featureEnables.begin(), level.featureEnables.end());
      Expect(!level.listReward.empty(), where + "level " + Text(level.level) + " pays nothing");
      for (const GameResource& reward : level.listReward)
        Expect(
            reward.itemCategory != ItemCategory::Character || (reward.id >= firstLogHero && reward.id <= lastLogHero),
            where + "there is no picture of hero " + Text(reward.id));
    }
    std::ranges::sort(features);
    Expect(features == std::vector<std::string>{"Base", "DefenseLog", "League", "Pvp"},
           where + "Base, DefenseLog, League and Pvp are announced, each once");
  }

  void CheckDays() {
    const std::string where = "content/balance/daily.yaml: ";
    auto daily = Read<GameDailyData>("daily_reward");
    ExpectCount(daily.dailyRewards, &DailyRewardDay::day, 1, std::max(1, int(daily.dailyRewards.size())),
                where + "days");
    Expect(daily.dailyRewards.size() <= calendarPlaces,
           where + "days: the calendar has room for " + Text(calendarPlaces));
    ExpectTrack(daily.dailyQuestPoints, 5, where + "points: day");
    ExpectTrack(daily.weeklyQuestPoints, 5, where + "points: week");
    auto away = Read<std::vector<GameAfkCollectConfig>>("game_afk_collect");
    ExpectCount(away, &GameAfkCollectConfig::level, 1, chapters, where + "chapters while away");
    for (const GameAfkCollectConfig& level : away)
      for (CurrencyType shown : {CurrencyType::Coin, CurrencyType::Soul})
        Expect(std::ranges::count(level.listReward, int(shown), &GameResource::id) == 1,
               where + "away: " + Text(shown) + " is missing");
    auto training = Read<ExportGameTraningDto>("game_traning");
    ExpectCount(training.levelings, &TrainingHeroData::level, 1, highestLevel - 1, where + "levels of training");
    ExpectCount(training.slots, &SlotTrainingHeroData::slotId, 1, 3, where + "places for training");
  }

  /// The first milestone only counts the points, and has no present.
  template <class Milestone>
  void ExpectTrack(const std::vector<Milestone>& track, size_t count, const std::string& what) {
    if (track.size() != count) return Expect(false, what + ": there are " + Text(int(count) - 1) + " presents");
    Expect(track[0].scoreRequest == 0 && track[0].rewards.empty(), what + ": the first one only counts");
    for (size_t i = 1; i < count; ++i) {
      Expect(track[i].scoreRequest > track[i - 1].scoreRequest, what + ": each present asks for more than the last");
      Expect(!track[i].rewards.empty(), what + ": " + Text(track[i].scoreRequest) + " points bring nothing");
    }
  }

  void CheckEvent() {
    const std::string where = "content/balance/event.yaml: ";
    auto event = Read<GameCarnivalConfig>("game_carnival_quest");
    ExpectCount(event.questDay, &GameCarnivalQuestDayDto::day, 0, 6, where + "days");
    ExpectTrack(event.questPoints, 6, where + "points");
    std::set<int> quests, packs;
    int score = 0;  // without what opens late
    for (const GameCarnivalQuestDayDto& day : event.questDay)
      for (const GameCarnivalQuestItemDto& quest : day.quests) {
        Expect(quests.insert(quest.id).second, where + "two quests have the id " + Text(quest.id));
        const bool opensLate = quest.carnivalQuestType == DayCarnivalQuestType::GetFreeResource ||
                               quest.carnivalQuestType == DayCarnivalQuestType::AfkCollect;
        if (!opensLate) score += quest.score;
      }
    Expect(event.questPoints.empty() || score >= event.questPoints.back().scoreRequest,
           where + "the big box is beyond reach without free resources and expeditions");
    for (const GameCarnivalPackDto& pack : event.packs)
      Expect(packs.insert(pack.id).second, where + "two packs have the id " + Text(pack.id));
  }

  void CheckRelics() {
    auto relics = Read<ExportGameRelicDbModel>("game_relic_config");
    std::set<int> ids;
    for (const ExportGameRelicModel& relic : relics.relics) {
      const std::string who = "content/balance/relics.yaml: " + relic.title;
      Expect(ids.insert(relic.id).second, who + " has the id of another relic");
      Expect(relics.weights.Get(relic.gameRarity) > 0, who + " is never rolled: its rarity has no weight");
    }
  }

  void CheckAssets() {
    std::set<std::pair<ItemCategory, int>> known;
    for (const GameAssetAnalyticDto& asset : Read<std::vector<GameAssetAnalyticDto>>("game_assets"))
      Expect(known.emplace(asset.itemCategory, asset.iId).second,
             "content/balance/currencies.yaml: " + asset.analyticName + " is there twice");
    for (const auto& [name, id] : TypeOf<CurrencyType>().names)
      Expect(known.contains({ItemCategory::Currency, int(id)}),
             "content/balance/currencies.yaml: " + name + " (" + Text(int(id)) + ") is missing");
    for (int gear : gearIds)
      Expect(known.contains({ItemCategory::Gear, gear}),
             "content/balance: game_assets: gear " + Text(gear) + " is missing");
    ExpectCount(Read<std::vector<GameGachaRateDto>>("game_gacha"), &GameGachaRateDto::id, 1, 2,
                "content/balance/loot.yaml: gacha chests");
  }

  const Texts& textOf;
  std::vector<std::string> problems;
  std::set<std::string> unknown;
  std::set<int> characterIds, gearIds;
  int highestLevel = 0, castleLevels = 0, chapters = 0;
};

}  // namespace

std::vector<std::string> CheckTables(const std::function<std::string_view(std::string_view)>& textOf) {
  return TableCheck(textOf).Run();
}

}  // namespace Varnholt
