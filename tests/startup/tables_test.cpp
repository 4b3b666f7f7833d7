/*
 * Sends the tables that come with the game, and small ones written here, through DataLoader and
 * looks at what arrives in the objects that use them. Owners creates these objects first, since
 * the loader hands each table on to them. Other tests spoil a table on purpose and expect it to be
 * refused, either by the loader, which must leave the earlier data alone, or by CheckTables, which
 * lists the problems. The rest look for texts, pictures and offline opponents. Many expected
 * numbers are taken from the game's content, so a change of balance may have to be repeated here.
 */
#include <map>
#include <set>

#include "engine/assets/text_asset.h"
#include "engine/base/developer_run.h"
#include "engine/graphics/textures/texture.h"
#include "game/buildings/building_data_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_data.h"
#include "game/data/heroes/hero_detail_config.h"
#include "game/data/heroes/skill_data.h"
#include "game/data/profile/battle_records.h"
#include "game/data/saves/global_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/drop_configs.h"
#include "game/data/tables/version_metadata.h"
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
#include "game/pve/level_design.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/roguelike/relics/relic_database.h"
#include "game/roguelike/roguelike_config.h"
#include "game/startup/data_loader.h"
#include "tests/core/texts/text_table.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"
#include "tools/balance/table_check.h"

using namespace Varnholt;

namespace {

/// Everybody who takes a table.
class Owners : public TestLoop {
public:
  // All of them sit on one node and must exist before a table is handled; the tests reach some
  // through these pointers and the others through their static instance.
  Owners() {
    Node* root = NewNode("root");
    heroes = root->Add<HeroCollectionDB>();
    gears = root->Add<GearManager>();
    services = root->Add<ServiceContainer>();
    root->Add<DailyRewardManager>();
    root->Add<QuestController>();
    root->Add<QuestCarnivalController>();
    root->Add<AfkCollectController>();
    root->Add<RelicDatabase>();
    root->Add<TrainingHeroManager>();
  }
  HeroCollectionDB* heroes;
  GearManager* gears;
  ServiceContainer* services;
};

std::string TextOf(std::string_view table) { return GetAsset<TextAsset>(table).text; }

}  // namespace

TEST_CASE("the tables that come with the game reach those who need them") {
  Owners owners;
  // The buildings and cards are assets and not components of the root, so they are handed over
  // here, before the tables that refer to them.
  owners.services->buildingDataManager = &GetAsset<BuildingDataManager>("buildings");
  owners.services->cardDb = &GetAsset<CardDB>("cards");
  // Goes through the tables in the order of the version list, in which the characters have to come
  // first, because others build on them.
  for (const GameVersionConfig& table : ReadTable<GameVersionMetadata>("versions").configs)
    DataLoader::HandleConfig(table.name, TextOf(table.name));

  const CacheGameConfigs& tables = CacheGameConfigs::Get();
  CHECK(tables.FindCharacter(1)->name == "Arthur");
  CHECK(tables.FindCharacter(9)->name == "Skeleton King");
  // A level beyond the end gives the last row: 500 yields 120 here, and 51 yields 50 for the
  // buildings below.
  CHECK(tables.GetUpgradeLevelConfig(500).level == 120);
  CHECK(tables.GetHeroRarityLimitUpgradeConfig(GameRarity::Mythic).maxLevel == 120);
  CHECK(tables.GetBuildingUpgradeLevelConfig(51).level == 50);
  CHECK(tables.GetAnalyticForResource({ItemCategory::Currency, 2}).name == "Gem");
  CHECK(tables.gameGachaDtos.size() == 2);
  CHECK(tables.completeFtueRewards.size() > 0);

  for (int hero : {1, 2, 3, 10, 11, 12, 13}) {
    // The return type is a plain auto, so the stats are copied and outlive `data`, which ends with
    // the call.
    auto statsAt = [&](GameLimitBreak limitBreak) {
      const HeroData data(hero, "", 120, GameRarity::Common, 1, limitBreak, GameAwakening::None);
      return *owners.heroes->GetFinalStatsConfig(&data);
    };
    CAPTURE(hero);
    // Two neighbouring limit breaks with equal stats would mean that the step does nothing for
    // this hero.
    CHECK(!Equal(statsAt(GameLimitBreak::LB1), statsAt(GameLimitBreak::LB2)));
    CHECK(!Equal(statsAt(GameLimitBreak::LB3), statsAt(GameLimitBreak::LB4)));
  }
  CHECK(owners.heroes->GetSkillData(10, 3, 1)->skillName == "Ice Missiles");
  CHECK(owners.gears->GetGearLevelData(GameRarity::Legendary, 120)->amountScrollSmith > 0);
  CHECK(RpgIndex::LoadIndex(28, 4).index == 142);
  CHECK(owners.services->heroDetailConfig->skillsUpgradeData.at(3).upgradeLevels.size() == 4);
  CHECK(owners.services->GetBuildingConfigByIdAndLevel(2, 50)->attackDamage > 0);
  for (const BuildingDataEntry& entry : owners.services->buildingDataManager->entries)
    CHECK(owners.services->GetEntryById(entry.id) == &entry);  // else it stands there twice
  CHECK(owners.services->chestItemDropRateConfig->pvpDataChestDropItem.size() == 4);
  CHECK(owners.services->dropChestInBattleConfig->dropChestCountConfigs.size() == 50);
  CHECK(owners.services->GetDataDropRateItemOnBossDie(9, 1).dropRateItems.size() > 0);
  // Places count from 0 and tower levels from 1, so place 39 holds level 40. The rounds of the
  // defenders further down count from 0 themselves.
  CHECK(owners.services->bossTowerData->towerLevelData.at(39).level == 40);
  CHECK(owners.services->farmCoinData->levelData.at(29).winRewards.at(0).id == int(CurrencyType::Coin));
  CHECK(owners.services->farmSoulData->levelData.at(29).winRewards.at(0).id == int(CurrencyType::Soul));
  CHECK(owners.services->defenderData->defenderRoundDatas.at(0).round == 0);
  CHECK(owners.services->dataTowerLevel->dataTowerLevel.at(1).resourceUpdate.size() == 2);
  CHECK(owners.services->adventureLogData->adventureLogLevelData.size() == 28);
  CHECK(owners.services->rogueLikeConfig->dictValPerOrb[ResourceType::EXP] == 1);

  CHECK(DailyRewardManager::Instance()->GetDailyRewardData().back().day == 7);
  CHECK(QuestController::Instance()->QuestDataDefault().front().questType == QuestType::Login);
  CHECK(QuestController::Instance()->ListQuestPointWeekly().at(4).listReward.size() == 1);
  CHECK(QuestCarnivalController::Instance()->questDataDefault->QuestItems().back().day == 6);
  CHECK(AfkCollectController::instance->MaxLevel() == 29);
  CHECK(RelicDatabase::Instance()->relicCardDB->rarityWeights.Get(GameRarity::Mythic) == 1);
  CHECK(TrainingHeroManager::Instance()->SlotDataList().at(1).resourceUnlock.id == int(CurrencyType::Gem));
}

TEST_CASE("a hero's skills are the same without the tables") {
  Owners owners;
  DataLoader::HandleConfig("characters", TextOf("characters"));
  // Pairs a hero's id in the table with the folder of its own skill asset. The asset is what
  // counts without tables, so the two must not drift apart.
  for (auto [hero, key] : {std::pair(1, "arthur"),
                           {2, "lunar"},
                           {3, "ariel"},
                           {10, "ice_bear"},
                           {11, "blade_dancer"},
                           {12, "gun_master"},
                           {13, "tesla"}}) {
    const HeroSkillConfig& kit = GetAsset<HeroSkillConfig>(std::string(key) + "/skills");
    // The slots 0 to 3 stand for the three skills and the ultimate, in this order. Each skill is a
    // copy, so the changes below don't reach the asset.
    for (int slot = 0; SkillData skill : {kit.skill1, kit.skill2, kit.skill3, kit.ultimate}) {
      const SkillData& row = *owners.heroes->GetSkillData(hero, slot++, 1);
      // These four fields are taken over from the row, so that Equal compares all the others. A
      // field added to SkillData is thereby compared too, unless it is named here.
      skill.id = row.id, skill.skillType = row.skillType;  // what only the screens of a hero show
      skill.heroLevelUnlock = row.heroLevelUnlock, skill.description = row.description;
      CAPTURE(row.skillName);
      CHECK(Equal(skill, row));
    }
  }
}

TEST_CASE("JSON that is something else than its table is refused before anything is stored") {
  Owners owners;
  // Good tables go in first, so that the end of the test can show that no refused one has replaced
  // them.
  for (const char* name : {"characters", "gears"}) DataLoader::HandleConfig(name, TextOf(name));
  for (const GameVersionConfig& table : ReadTable<GameVersionMetadata>("versions").configs)
    for (const char* other : {R"({"Error": "busy"})", "null", "[]", "[null]", R"([{"Error": "busy"}])"}) {
      if (table.name == "cards") continue;  // nobody reads it
      INFO(table.name, " as ", std::string(other));
      CHECK_THROWS_AS(DataLoader::HandleConfig(table.name, other), DataError);
    }
  // Rows of the right kind that lack their nested parts are refused too, here the stats, the
  // levels and the fields of a gear.
  CHECK_THROWS_AS(DataLoader::HandleConfig("characters", R"([{"Id": 1, "Name": "without stats"}])"), DataError);
  CHECK_THROWS_AS(DataLoader::HandleConfig("buildings", R"([{"Id": 1, "Name": "without levels"}])"), DataError);
  CHECK_THROWS_AS(DataLoader::HandleConfig("gears", R"({"gears": [{"id": 1}]})"), DataError);
  // Still there after all the refusals, so a table is checked as a whole before any of it is
  // stored.
  CHECK(CacheGameConfigs::Get().FindCharacter(1)->name == "Arthur");
  CHECK(owners.heroes->GetListHeroStatsConfigs(1));
  CHECK(owners.gears->GetGearLevelData(GameRarity::Legendary, 120));
}

TEST_CASE("relics take their texts, the log its features, and developers keep what they try out") {
  Owners owners;
  auto* egg = NewAsset<BaseRelicCard>();
  egg->id = 14;
  RelicDatabase::Instance()->relicCardDB->relicCards = {egg};
  // A weight may be keyed by the rarity's name or by its number: "4" is Mythic, which gets 1.
  // Relic 99 isn't in the database and is passed over without an error.
  DataLoader::HandleConfig("game_relic_config", R"({"RootPricesPerBlockes": [100, 200], "NumCardPerBlock": 3,
    "Weights": {"Rare": 5, "4": 1}, "Relics": [{"Id": 14, "MaxLevel": 6, "Title": "Egg"}, {"Id": 99}]})");
  CHECK(egg->cardTitle == "Egg");
  CHECK(egg->maxLevel == 6);
  CHECK(RelicDatabase::Instance()->relicCardDB->rarityWeights.Get(GameRarity::Mythic) == 1);

  DataLoader::HandleConfig("adventure_progression",
                           R"([{"level": 3, "unlockChapter": 2, "unlockStage": 1, "featureEnables": ["League"]}])");
  DataLoader::HandleConfig("campaigns", TextOf("campaigns"));
  // The table lists features by level, and the log turns this round: "League" leads to chapter 2,
  // where level 3 is unlocked.
  CHECK(owners.services->adventureLogData->featureUnlockByChapters.Get("League").chapter == 2);

  SetDeveloperRun(true);
  // With true as the last argument, a developer run takes in less: the characters reach the cache
  // but not the heroes, and the gacha table isn't stored at all.
  DataLoader::HandleConfig("characters", R"([{"Id": 1, "LevelStats": [{"Level": 1}]}])", true);
  DataLoader::HandleConfig("game_gacha", R"([{"Id": 1}])", true);
  CHECK(CacheGameConfigs::Get().characters.size() == 1);
  CHECK(!owners.heroes->GetListHeroStatsConfigs(1));
  CHECK(CacheGameConfigs::Get().gameGachaDtos.empty());
  // The same call is stored once this is off. The switch is global, so it also has to be off again
  // for the tests that follow.
  SetDeveloperRun(false);
  DataLoader::HandleConfig("game_gacha", R"([{"Id": 1}])", true);
  // A field that the row leaves out stays empty instead of becoming some rarity.
  CHECK(CacheGameConfigs::Get().gameGachaDtos.front().guaranteeRarity == std::nullopt);
}

TEST_CASE("everything that a player can own has a picture, and gear its name and description in the text table") {
  DataFolder folder;
  TestLoop loop;
  UseTextTable();
  const GearConfig gear = ReadTable<GearConfig>("gears");
  for (const GearModel& model : gear.gears) {
    // The key is built from the prefix and the name in the table, so renaming a piece of gear
    // there needs a new entry in the text table.
    CHECK(Localized(TextKey("GEAR_", model.name)) == model.name);
    // The table holds a key here, and getting something else back shows that there is a text for
    // it.
    CHECK(Localized(model.description) != model.description);
  }
  for (const GearSetModel& set : gear.gearSet) CHECK(Localized(TextKey("GEAR_SET_", set.name)) == set.name);
  for (const GameAssetAnalyticDto& asset : ReadTable<std::vector<GameAssetAnalyticDto>>("game_assets")) {
    CAPTURE(asset.analyticName);
    CAPTURE(asset.iconName);
    CHECK(AssetExists<Sprite>(asset.iconName));
  }
}

TEST_CASE("raids have opponents without a connection, with bases that can stand") {
  DataFolder folder;
  TestLoop loop;
  Copy(GetAsset<Node>("core/managers"));
  GlobalData settings;
  std::set<std::string> names;
  // The index chooses the opponent. GetLocalMatch is given its own settings, and the test moves
  // the index on itself.
  for (; settings.localMatchIndex < 6; ++settings.localMatchIndex) {
    const std::optional<MatchMakingResponse> match = settings.GetLocalMatch();
    REQUIRE(match);
    names.insert(match->defender->nickName);
    CHECK(match->playerFormation->castle->variantId.starts_with("castle_"));
    CHECK(match->playerFormation->buildings.size() > 5);
  }
  // A set drops repeated names, so six of them mean that no opponent came twice.
  CHECK(names.size() == 6);
}

TEST_CASE("a table that the game can't rely on is refused with its cure") {
  // Each row spoils one table by replacing `from` with `to`, and names a part of the message that
  // must follow. Turning id 5 into 50, for example, has to give "expected 5, found 50".
  struct {
    const char *table, *from, *to, *problem;
  } cases[] = {
      {"characters", "\"Id\":5,", "\"Id\":50,", "monsters.yaml: ids: expected 5, found 50"},
      {"characters", "\"RateDamage\"", "\"RateDmg\"", "nobody reads \"RateDmg\"; GameCharacterSkillLevelConfig"},
      {"characters", "LimitBreak3SkillSlug\":\"wing_slash", "LimitBreak3SkillSlug\":\"",
       "Arthur needs a card for limit"},
      {"hero_upgrade", "\"Level\":7,", "\"Level\":8,", "hero_upgrade: levels: expected 7, found 8"},
      {"gears", "\"initialRarity\":3", "\"initialRarity\":4", "must begin as Common to Legendary"},
      {"gears", "\"LimitBreak\":0", "\"LimitBreak\":1", "limit breaks: expected 0, found 1"},
      {"generals", "\"Rarity\":4", "\"Rarity\":3", "generals: rarities: expected 4, found 3"},
      {"building_upgrade_levels", "\"Gold\":", "\"Gold\":9", "Coins for castle levels fall from"},
      {"game_assets", "\"IId\":3,", "\"IId\":33,", "currencies.yaml: Wood (3) is missing"},
      {"versions", "characters", "character", "characters come first"},
      {"chests", "[", "", "content/balance: chests: "},
      {"daily_reward", "ailyRewards\":[", "ailyRewards\":[{},", "days: the calendar has room for 7"},
  };
  for (const auto& one : cases) {
    // Owns the texts, because the checker gets only views of them. The entries of a map don't move
    // when others are added, so earlier views stay valid.
    std::map<std::string, std::string, std::less<>> texts;
    std::vector<std::string> problems = CheckTables([&](std::string_view name) -> std::string_view {
      std::string& text = texts[std::string(name)] = TextOf(name);
      // Only the first occurrence is replaced. If the table no longer contains `from`, replace()
      // throws, so a row that has gone out of date can't pass unnoticed.
      if (name == one.table) text.replace(text.find(one.from), std::strlen(one.from), one.to);
      return text;
    });
    CAPTURE(one.problem);
    REQUIRE(!problems.empty());
    // One change may cause several problems, so the expected one only has to be among them.
    CHECK(std::ranges::any_of(problems, [&](auto& problem) { return problem.find(one.problem) != problem.npos; }));
  }
}

TEST_CASE("characters are applied by their place, with rows in order") {
  Owners owners;
  // The rows are out of order on purpose: level 2 before 1, skill 8 before 5 and 4, star 2 before
  // 1.
  DataLoader::HandleConfig("characters", R"([
    {"Id": 1, "Name": "A", "ExpDrop": 3, "InitialRarity": 2, "LevelStats": [{"Level": 2, "Hp": 20}, {"Level": 1, "Hp": 10, "AttackPower": 7}],
     "Skills": [{"InternalCharacterSkillId": 8, "Name": "late", "Levels": [{"Level": 1, "UnitSpawnNo": 2.9, "RateDamage": 1.5}]},
                {"InternalCharacterSkillId": 5, "Name": "awake", "SkillType": 5, "Levels": [{"Level": 3}]},
                {"InternalCharacterSkillId": 4, "Name": "early", "Levels": [{"Level": 2, "HpExtra": 1}, {"Level": 1}]}]},
    {"Id": 2, "LevelStats": [{"Level": 1}], "StarStats": [{"Star": 2, "AttackSpeed": 4}, {"Star": 1, "AttackSpeed": 3}]}])");
  const CharacterStasConfig& first = owners.heroes->GetListHeroStatsConfigs(1)->front();
  // Level 1 comes first after sorting, although it is written second. The experience and the
  // rarity stand on the character and are copied to its level; rarity 2 is Epic.
  CHECK(first.hp == 10);
  CHECK(first.attackPower == 7);
  CHECK(first.expDrop == 3);
  CHECK(first.initialRarity == GameRarity::Epic);
  // Skills are sorted by their internal id: 4 takes slot 0 and 8 takes slot 1. Number 5 has skill
  // type 5, the awakening, and is kept apart, which is why slot 2 is empty below.
  CHECK(owners.heroes->GetSkillData(1, 0, 2)->hpExtra == 1);
  const SkillData& late = *owners.heroes->GetSkillData(1, 1, 1);
  CHECK(late.skillName == "late");
  // Fractions are cut off for whole numbers, so 2.9 becomes 2, while the damage rate keeps its
  // 1.5.
  CHECK(late.unitSpawnNo == 2);
  CHECK(late.rateDamage == 1.5f);
  CHECK(late.heroId == 1);
  CHECK(!owners.heroes->GetSkillData(1, 2, 1));
  // Its only row says level 3 but is found as level 1: the place in the sorted list counts, not
  // the number written there.
  CHECK(owners.heroes->GetAwakeSkill(1, 1)->skillName == "awake");
  CHECK(!owners.heroes->GetAwakeSkill(2, 1));
  CHECK(owners.heroes->GetListStarStatsConfigs(2)->at(0).asp == 3);
}

TEST_CASE("buildings wait for the characters, and only those of the catalogue count") {
  // The error for building 8 is expected; the rest of the table must still be applied.
  ExpectError("BuildingId 8: it has no levels");
  Owners owners;
  std::vector<BuildingDataEntry>& entries = owners.services->buildingDataManager->entries;
  entries.resize(3);
  entries[0].id = 8, entries[0].name = "kept";
  entries[1].id = 7, entries[1].name = "kept";
  entries[2].id = 4, entries[2].config.canBeDamaged = true;
  // Calls the step behind HandleConfig directly, since HandleConfig would refuse the whole table
  // for a building without levels.
  DataLoader::ApplyBuildingData(FromJson<std::vector<GameBuildingConfig>>(
      R"([{"Id": 4, "Name": "Den", "Description": "It howls.", "Width": 2.9, "Height": 3, "ExpDrop": 5, "Levels": [
    {"Level": 1, "Hp": 1234.9, "UnitSpawnNo": 2.5, "OutskirtSpacePoint": 6,
     "UnitSpawns": [{"CharacterId": 1, "Weight": 2.7}, {"CharacterId": 9, "Weight": 1}, {"CharacterId": 1, "Weight": 3}],
     "UnitExtends": [{"CharacterId": 9, "SiblingIndex": 2}, {"CharacterId": 1, "SiblingIndex": 1}]}]}, {"Id": 9}, {"Id": 8, "Name": "without levels"}])"));
  owners.Frame(3);
  // Three frames later nothing is applied yet, because the spawns name characters by id and no
  // characters have come.
  CHECK(entries[2].name == "");

  DataLoader::HandleConfig("characters", R"([{"Id": 1, "PrefabKey": " wolf ", "LevelStats": [{"Level": 1}]}])");
  owners.Frame(2);
  // Building 9 isn't in the catalogue and must not be added. Entry 8 keeps its name because its
  // row has no levels, and entry 7 because it has no row.
  CHECK(entries.size() == 3);
  CHECK(entries[0].name == "kept");
  CHECK(entries[1].name == "kept");
  CHECK(entries[2].description == "It howls.");
  CHECK(entries[2].size.x == 2);
  const BuildingConfig& level = entries[2].levelConfigs.at(0);
  CHECK(level.health == 1234);
  // Comes from the entry's own config, as the table says nothing about it; the experience is
  // copied from the building's row to its level.
  CHECK(level.canBeDamaged);
  CHECK(level.expDrop == 5);
  CHECK(level.unitSpawnNo == 2);
  // Character 1 is listed twice: 2.7 is cut to 2, and with 3 that makes 5. Character 9 is unknown,
  // so it gets no entry. The spaces around "wolf" are trimmed.
  CHECK(*level.unitSpawns.Find("wolf") == 5);
  CHECK(level.unitSpawns.Size() == 1);
  // Sorted by sibling index, so 1 comes before 9. The unknown 9 keeps its place among the ids but
  // adds no prefab to the list below.
  CHECK(level.unitExtendAttackIds == std::vector{1, 9});
  CHECK(level.unitExtendAttackPrefabs == std::vector<std::string>{"wolf"});
  // The outskirt points are the middle one of three numbers, and those that the row leaves out are
  // 0.
  CHECK(level.listModuleSpacePoints == std::vector{0, 6, 0});
}
