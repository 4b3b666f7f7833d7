/*
 * Asks the service container what is open to the player, what a boss or object drops and what a
 * building level looks like. Feature tests move the player's touched stage or tutorial steps and
 * ask again; the others fill the tables by hand and look rows up, including rows that don't exist.
 */
#include "game/buildings/building_data_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/pve/drop_tables.h"
#include "tests/data/tables/test_campaign.h"
#include "tests/engine/data_folder.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(DataFolder, "features open with the chapters, or with their tutorial") {
  TestLoop loop;
  // Twelve chapters of one stage each, so any chapter up to 11 can be touched at stage 0.
  TestCampaign campaign(std::initializer_list<int>{1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1});
  loop.Frame();
  auto open = [](std::string_view feature) { return ServiceContainer::instance->IsFeatureUnlock(feature); };
  CHECK(open("HeroManagement"));
  CHECK(!open("BattlePass"));
  campaign.Profile().UpdateTouchedRpg(5, 0);
  CHECK(open("Relic"));
  CHECK(!open("Shop"));
  CHECK(!open("League"));  // no such feature
  // A tutorial step opens a feature before its chapter is reached, but only one that exists:
  // `League` stays closed even with a step.
  PlayerPrefsData::SetFtueStep("Shop", 1);
  PlayerPrefsData::SetFtueStep("League", 1);
  CHECK(open("Shop"));
  CHECK(!open("League"));

  for (auto [chapter, isNow] : {std::pair(9, false), {10, true}, {11, false}}) {
    campaign.Profile().UpdateTouchedRpg(chapter, 0);
    // This is true only at the very chapter that opens the feature: 10 passes, while 11 fails
    // although it lies further on.
    CHECK(ServiceContainer::instance->IsFeatureEnoughLevelUnlock("GameMode") == isNow);
  }
  CHECK(!ServiceContainer::instance->IsFeatureEnoughLevelUnlock("League"));
}

TEST_CASE("drops are looked up by boss and level, and belong to the caller") {
  TestLoop loop;
  auto* services = NewNode("services")->Add<ServiceContainer>();
  loop.Frame();
  auto row = [](int boss, int from, int to, int most) {
    DropCharacterRateItemInLevelDto row;
    row.characterId = boss, row.fromLevel = from, row.toLevel = to, row.maxCountDrop = most;
    row.dropRateItems.emplace_back().rate = most;
    return row;
  };
  services->dataDropRateItemOnBossDie->Setup({row(8, 3, 5, 1), row(9, 1, 1, 2), row(8, 6, 6, 3), row(9, 7, 2, 4)});
  struct Case {
    int boss, level, most;
  };
  // Level 5 falls into 3 to 5, and 6 into the row of its own. Level 1 is in none of boss 8's
  // ranges and gets that boss's first row. For boss 9 the range 7 to 2 holds no level, so the
  // first row answers with 2. Boss 7 has no rows, and level 6 finds the one of boss 8.
  for (const Case& c : {Case{8, 5, 1}, Case{8, 6, 3}, Case{8, 1, 1}, Case{9, 7, 2}, Case{7, 6, 3}})
    CHECK(services->GetDataDropRateItemOnBossDie(c.boss, c.level).maxCountDrop == c.most);
  // With no rows at all there is nothing to fall back on.
  CHECK_THROWS(services->GetDataDropRateItemOnTowerBossDie(8, 1));  // an empty table

  DropRateItemInLevelDto first, second;
  first.toLevel = 1, first.dropRateItems.emplace_back().rate = 7;
  second.fromLevel = second.toLevel = 2;
  services->dataDropRateItemOnObjectDestroyed->Setup({first, second});
  // The caller gets a copy: setting its rate to 0 must leave the 7 in the table.
  services->GetDataDropRateItemInLevel(1).dropRateItems[0].rate = 0;
  CHECK(services->GetDataDropRateItemInLevel(1).dropRateItems[0].rate == 7);
  CHECK(services->GetDataDropRateItemInLevel(2).dropRateItems.empty());
  // A level outside all ranges gives a blank record, not an exception.
  CHECK(services->GetDataDropRateItemInLevel(9).level == 0);
}

TEST_CASE("the catalogue knows each level of a building") {
  TestLoop loop;
  auto* services = NewNode("services")->Add<ServiceContainer>();
  loop.Frame();
  services->buildingDataManager->entries = {{.id = 1, .name = "Castle", .levelConfigs = {{.health = 10, .level = 1}}}};
  CHECK(services->GetEntryById(1)->name == "Castle");
  CHECK(!services->GetEntryById(2));
  CHECK(services->GetBuildingConfigByIdAndLevel(1, 1)->health == 10);
  // A known building without that level and an unknown building both give nothing.
  for (auto [id, level] : {std::pair(1, 2), {2, 1}}) CHECK(!services->GetBuildingConfigByIdAndLevel(id, level));
}
