/*
 * Moves a profile through a campaign of 5, 5 and 3 stages and checks that chapters and stages
 * count from 0, that the completed stage is the one before the highest, and that the index runs
 * across chapters, so 2.0 is 5 + 5 + 0 = 10.
 */
#include "game/data/user_profile.h"

#include "tests/data/test_campaign.h"

using namespace Varnholt;

TEST_CASE("a walk through the campaign") {
  TestLoop loop;
  TestCampaign campaign{5, 5, 3};
  VnUserProfile& profile = campaign.Profile();

  profile.UpdateRpg(1, 4);
  CHECK(profile.HighestRpgIndex().ToString() == "1.4");
  CHECK(profile.CompleteRpgIndex().ToString() == "1.3");
  profile.UpdateRpg(2, 0);
  CHECK(profile.HighestRpgIndex().ToString() == "2.0");
  CHECK(profile.HighestRpgIndex().index == 10);
}
