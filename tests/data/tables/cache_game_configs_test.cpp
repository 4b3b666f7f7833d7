/*
 * Checks how lookups in the shared tables answer when no row fits, and that the adventure index
 * kept there reads back as it was set. Both cases work on the object that CacheGameConfigs::Get()
 * returns, so the first one needs the hero tables to be still empty when it starts. Rows are put
 * straight into the public vectors, and results are compared by address to tell which row was
 * picked.
 */
#include "game/data/tables/cache_game_configs.h"

#include "tests/data/tables/test_campaign.h"

using namespace Varnholt;

TEST_CASE("a price is the first row of its step, or the last of all") {
  TestLoop loop;
  CacheGameConfigs& tables = CacheGameConfigs::Get();
  CHECK_THROWS(tables.GetUpgradeRarityConfig(GameRarity::Rare));  // not loaded yet
  tables.heroUpgradeRarityConfigs.resize(3);
  tables.heroUpgradeRarityConfigs[0].rarity = tables.heroUpgradeRarityConfigs[1].rarity = GameRarity::Rare;
  // Rows 0 and 1 are both Rare and the earlier one wins; no row was set to Epic, so row 2, the
  // last, answers.
  CHECK(&tables.GetUpgradeRarityConfig(GameRarity::Rare) == &tables.heroUpgradeRarityConfigs[0]);
  CHECK(&tables.GetUpgradeRarityConfig(GameRarity::Epic) == &tables.heroUpgradeRarityConfigs[2]);
  tables.heroUpgradeLimitBreakConfigs.resize(2);
  tables.heroUpgradeLimitBreakConfigs[1].limitBreak = GameLimitBreak::LB1;
  CHECK(&tables.GetHeroUpgradeLimitBreakConfig(GameLimitBreak::LB9) == &tables.heroUpgradeLimitBreakConfigs[1]);

  const GameResourceAnalyticData unknown = tables.GetAnalyticForResource({ItemCategory::Gear, 12});
  CHECK(unknown.rarity == "common");
  CHECK(unknown.name == "Gear_12");
}

TEST_CASE("the adventure log remembers what it has shown") {
  TestLoop loop;
  TestCampaign campaign{5, 5, 3};
  CacheGameConfigs& cache = CacheGameConfigs::Get();
  CHECK(cache.OldAdvRpgIndex().index == 0);
  // Stages of 5, 5 and 3 give the indexes 0 to 12, so these are the first and last of chapter one,
  // one inside chapter two and the very last.
  for (int index : {0, 4, 7, 12}) {
    cache.SetOldAdvRpgIndex(RpgIndex::LoadIndex(index));
    CHECK(cache.OldAdvRpgIndex().CompareTo(RpgIndex::LoadIndex(index)) == 0);
  }
}
