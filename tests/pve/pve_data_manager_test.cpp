/*
 * Tests how a campaign run is saved, found again and kept apart from other modes, on a small
 * campaign of two chapters. PVEDataManager holds the current run and writes it as text into the
 * profile's datas, where the tests damage it or put their own. The second concern is lookup:
 * whatever numbers a profile holds, the static getters have to answer with a stage or level from
 * the tables. Setting the tables therefore comes before asking.
 */
#include "game/pve/pve_data_manager.h"

#include "game/battle/battle_controller.h"
#include "game/data/profile/profile_nonsense.h"
#include "game/pve/defence/defender_data.h"
#include "game/pve/game_mode_data.h"
#include "tests/data/tables/test_campaign.h"
#include "tests/drivers/damager.h"
#include "tests/drivers/few_or_many.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/expected_errors.h"

using namespace Varnholt;

namespace {

// Bases are built in the order listed and members after them, so folder, loop and tables exist
// before the manager is added. The chapters have 2 and 3 stages.
struct RunUnderTest : DataFolder, TestLoop, TestCampaign {
  RunUnderTest() : TestCampaign({2, 3}) { app.isLoggedIn = false; }
  Ref<PVEDataManager> manager = NewNode("Run")->Add<PVEDataManager>();

  // Only the level differs between saves. The tests read back 80 as the first hero's greatest
  // health, 70 as gold and gear 11 as the second item, so these numbers have to change together
  // with the checks.
  void Save(int level) {
    const LootOfRun loot{70, 5, {{.id = int(CurrencyType::ScrollSmith), .amount = 2}, {ItemCategory::Gear, 11, 1}}};
    manager->SaveData(9, 1, 2, level, {false, 1, 50, 80}, {}, {}, {"wing_slash"}, loot);
  }
  DataRound& Stage(int chapter, int stage) {
    return ServiceContainer::instance->campaignData->levelData[chapter].levelData.listRound[stage];
  }
};

}  // namespace

TEST_CASE("a run through the campaign is kept, and a tower's run leaves it alone and goes with its battle") {
  RunUnderTest run;
  // Dealt before the save, so that it is stored with the run.
  PVEDataManager::AddDmgDealt(1, 300);
  run.Save(4);

  // While a battle in tower mode exists, CurrentData answers with a run of the tower's own, which
  // starts out new. The second call proves that nothing of the first tower is left.
  auto enterTower = [] {
    Ref<BattleController> battle = NewNode("Battle")->Add<BattleController>();
    battle->battleMode = BattleMode::Tower;
    CHECK(PVEDataManager::CurrentData().isNewData);
    return battle;
  };
  const Ref<BattleController> tower = enterTower();
  PVEDataManager::AddDmgDealt(1, 5000);
  run.Save(15);
  CHECK(PVEDataManager::CurrentData().level == 15);
  // DestroyNow takes effect at once, so the next line already meets a game without that battle.
  DestroyNow(tower->node);
  DestroyNow(enterTower()->node);
  CHECK(PVEDataManager::CurrentData().level == 4);

  // So far the answer came from memory; now the run is read from the profile. It shows that the
  // tower's save at level 15 didn't replace the stored run, and that its 5000 damage wasn't added
  // to the 300.
  run.manager->LoadOldData();
  CHECK(!PVEDataManager::CurrentData().isNewData);
  CHECK(PVEDataManager::CurrentData().level == 4);
  CHECK(PVEDataManager::CurrentData().hero1Data.heroMaxHP == 80);
  CHECK(PVEDataManager::CurrentData().loot.gold == 70);
  CHECK(PVEDataManager::CurrentData().loot.items.at(1).id == 11);
  CHECK(PVEDataManager::GetDamageDealt(1) == 300);
  CHECK(PVEDataManager::GetDamageDealt(2) == 0);
}

TEST_CASE("the profile finds its stage, also when it points beyond the tables") {
  RunUnderTest run;
  // In a chapter of three stages, round 7 is cut to index 2, and the last stage is its own next
  // one. Level 99 is in no table and leads to the very first stage.
  const struct {
    int level, round, chapter, stage, next;
  } cases[] = {{1, 0, 0, 0, 1}, {2, 1, 1, 1, 2}, {2, 2, 1, 2, 2}, {2, 7, 1, 2, 2}, {99, -1, 0, 0, 0}};
  for (auto [level, round, chapter, stage, next] : cases) {
    run.Profile().currentRpgLevel = level, run.Profile().currentRpgRound = round;
    // Addresses are compared, so the getters have to hand out the table's own entry and not a
    // copy.
    CHECK(&PVEDataManager::GetCurrentRPGRound() == &run.Stage(chapter, stage));
    CHECK(&PVEDataManager::GetNextRPGRound() == &run.Stage(chapter, next));
  }

  run.Profile().maxClaimRewardRpgLevel = 2, run.Profile().maxClaimRewardRpgRound = 2;
  // The level decides before the round: (1, 4) counts as received against a mark of (2, 2)
  // although 4 is greater than 2. The mark itself is included.
  CHECK(PVEDataManager::HasReceivedFirstWinRewards(1, 4));
  CHECK(PVEDataManager::HasReceivedFirstWinRewards(2, 2));
  CHECK(!PVEDataManager::HasReceivedFirstWinRewards(2, 3));
}

TEST_CASE("a stage without a map of its own is played on one of its kind, and always has a time") {
  RunUnderTest run;
  DataRound& stage = run.Stage(0, 0);
  using enum CampaignMapType;
  // A map that isn't there is replaced by the first one of its kind, and Defender stages share the
  // survival maps. Names come back in small letters however they were written in the table.
  const std::tuple<CampaignMapType, const char*, const char*> cases[] = {
      {Boss, "Rpg_Level_77", "rpg_level_1"},
      {Survival, "Survival_level_77", "survival_level_1"},
      {Defender, "", "survival_level_1"},
      {Explorer, "Survival_level_1", "survival_level_1"}};
  for (auto [type, asked, given] : cases) {
    stage.mapType = type, stage.mapName = asked;
    CHECK(run.Await(PVEDataManager::GetLevelObjectRogueLike())->name == given);
  }
  // This stage has no time of its own yet and gets 120; a time of its own goes before that.
  CHECK(run.Await(PVEDataManager::GetLevelConfigSurvival()).matchTime == 120);
  stage.matchTime = 64;
  CHECK(run.Await(PVEDataManager::GetLevelConfigSurvival()).matchTime == 64);
}

TEST_CASE("a damaged run is read with numbers that play can reach, or begins anew") {
  RunUnderTest run;
  ExpectError("the run can't be read");
  run.Save(4);
  // A reference to the text inside the profile, so assigning to it changes what LoadOldData reads.
  // The copy in sound makes every seed damage the original and not the result of the seed before.
  std::string& kept = run.Profile().datas[PVEDataManager::PLAYER_DATA_KEY];
  const std::string sound = kept;
  int continued = 0;
  for (int seed = 1; seed <= FewOrMany(300, 10'000); ++seed) {
    kept = Damager(seed).To(sound);
    CAPTURE(kept);
    run.manager->LoadOldData();
    const PVEPlayerData& read = PVEDataManager::CurrentData();
    continued += !read.isNewData;
    // NaN fails both comparisons, so it is caught along with numbers out of range.
    for (float number : {float(read.level), float(read.KillCount), read.exp, read.expVar, read.hero1Data.heroMaxHP})
      REQUIRE((number >= 0 && number <= 1e9f));
    // The text in the profile has to read back as the very run held in memory, also when that run
    // has begun anew.
    REQUIRE(ToJson(FromJson<PVEPlayerData>(kept)) == ToJson(read));
  }
  // Without this the test would pass even if every damaged run were thrown away.
  CHECK(continued > 0);
}

TEST_CASE("a run that was saved without loot goes on") {
  RunUnderTest run;
  // Keys that are absent take their defaults: the level stays 2 and the loot is empty.
  run.Profile().datas[PVEDataManager::PLAYER_DATA_KEY] = R"({"KillCount":3,"isNewData":false,"level":2})";
  run.manager->LoadOldData();
  CHECK(PVEDataManager::CurrentData().level == 2);
  CHECK(PVEDataManager::CurrentData().loot.items.empty());
}

TEST_CASE("a damaged profile still has a level in every mode") {
  RunUnderTest run;
  ServiceContainer& tables = *ServiceContainer::instance;
  tables.bossTowerData->towerLevelData.resize(3);
  for (TowerLevel& level : tables.bossTowerData->towerLevelData) level.levelData.listRound.resize(3);
  tables.defenderData->Parse({{.round = 1}, {.round = 2}, {.round = 3}});
  tables.dataTowerLevel->Parse({{.level = 1}, {.level = 2}, {.level = 3}});
  VnUserProfile& profile = run.Profile();
  // Each mode has three levels and the player stands on 2, a valid place from which damage can
  // lead out of the tables.
  for (int* standing : {&profile.currentTowerBossLevel, &profile.currentTowerBossRound, &profile.defenderRound,
                        &profile.defenderTowerLevel, &profile.coinTowerLevel, &profile.soulTowerLevel})
    *standing = 2;
  const std::string sound = ToJson(profile);
  int readable = 0;
  for (int seed = 1; seed <= FewOrMany(300, 10'000); ++seed) {
    const std::string damaged = Damager(seed).To(sound);
    CAPTURE(damaged);
    try {
      profile = FromJson<VnUserProfile>(damaged);
    } catch (const DataError&) {
      // Text that can't be read at all gives no profile to judge. The exception comes before the
      // assignment, so the profile still holds what it had.
      continue;
    }
    ++readable;
    // Has to come before the lookups, which rely on the profile being tidied.
    ForgetNonsense(profile);
    const auto& floors = tables.bossTowerData->towerLevelData;
    // Counting by address gives 1 only if the reference points into the table itself; a substitute
    // made up elsewhere would give 0.
    REQUIRE(std::ranges::count(floors, &PVEDataManager::GetCurrentTowerLevel(), [](auto& one) { return &one; }) == 1);
    const auto& bosses = PVEDataManager::GetCurrentTowerLevel().levelData.listRound;
    REQUIRE(std::ranges::count(bosses, &PVEDataManager::GetCurrentTowerRound(), [](auto& one) { return &one; }) == 1);
    REQUIRE(PVEDataManager::GetCurrentDefenderTower());
    // The rounds in the table begin at 1, so a round below that would be an entry that was not
    // found.
    REQUIRE(PVEDataManager::GetDefenderRoundData(profile.ClampDefenderRound()).round >= 1);
  }
  CHECK(readable > 0);
}
