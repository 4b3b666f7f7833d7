/*
 * Checks the rules of the adventure log without any screen: which levels count as passed, when
 * their features are ready, and how claims are kept. Both tests move a test campaign's profile and
 * ask AdventureLogManager or the log data for the result.
 */
#include "game/progression/adventure/adventure_log_manager.h"

#include "game/progression/adventure/adventure_log_data.h"
#include "tests/data/tables/test_campaign.h"
#include "tests/engine/data_folder.h"

using namespace Varnholt;

TEST_CASE("a level is passed with the chapter before it, and its features are ready from their own stage on") {
  TestLoop loop;
  TestCampaign campaign{2, 2, 2, 2};
  AdventureLogData& log = *ServiceContainer::instance->adventureLogData;
  log.adventureLogLevelData = {{.level = 1, .unlockChapter = 0},
                               {.level = 2, .unlockChapter = 2, .unlockStage = 1, .featureEnables = {"League"}}};
  // The feature index is built from the levels, so it has to follow their replacement.
  log.BuildFeatureUnlockByChapters();
  struct {
    int chapter, stage;
    // Level 2 unlocks at chapter 2, stage 1: it is passed from {2, 0} on, but "League" is ready
    // only at {3, 0}.
    bool isPassed, isReady;
  } places[] = {
      {0, 0, false, false}, {1, 1, false, false}, {2, 0, true, false}, {2, 1, true, false}, {3, 0, true, true}};
  for (const auto& [chapter, stage, isPassed, isReady] : places) {
    CAPTURE(chapter);
    CAPTURE(stage);
    campaign.Profile().UpdateRpg(chapter, stage);
    CHECK(AdventureLogManager::HasPassLevel(log.adventureLogLevelData[0].UnlockIndex()));
    CHECK(AdventureLogManager::HasPassLevel(log.adventureLogLevelData[1].UnlockIndex()) == isPassed);
    CHECK(log.IsFeatureReadyEnabled(0, 0, "League") == isReady);
  }
  CHECK(!log.IsFeatureReadyEnabled(0, 0, "Base"));
}

TEST_CASE("a claim is noted once, and the device remembers it for a profile that has lost it") {
  DataFolder device;
  TestLoop loop;
  TestCampaign campaign{2, 2};
  // The doubled 3 is dropped from the list that is read, yet stays in the profile itself.
  campaign.Profile().claimedAdventureProgressionLevels = {3, 1, 3};
  CHECK(AdventureLogManager::GetListClaimed() == std::vector{3, 1});
  for (int i = 0; i < 2; ++i) AdventureLogManager::ClaimReward(2).Forget();
  CHECK(AdventureLogManager::GetListClaimed() == std::vector{3, 1, 2});
  CHECK(campaign.Profile().claimedAdventureProgressionLevels == std::vector{3, 1, 3, 2});
  CHECK(campaign.app.SyncTags().Contains(Qov::ProfileSyncTag::AdventureLog));

  // With the profile emptied, 3, 1 and 2 can only come from the device. Claiming 5 writes them
  // back too, without the duplicate, which makes four.
  campaign.Profile().claimedAdventureProgressionLevels.clear();
  AdventureLogManager::ClaimReward(5).Forget();
  for (int level : {1, 2, 3, 5}) CHECK(AdventureLogManager::HasClaimed(level));
  CHECK(!AdventureLogManager::HasClaimed(4));
  CHECK(campaign.Profile().claimedAdventureProgressionLevels.size() == 4);
}
