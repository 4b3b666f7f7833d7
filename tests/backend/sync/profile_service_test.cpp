/*
 * Runs the profile service against a scripted backend. A case may set `answer`, awaits calls on
 * the service, and then checks the request that left, the result handed back or what the app keeps
 * for itself. Where a refusal matters, Refuse comes after the successful part, because it replaces
 * the answer for every later request.
 */
#include "tests/backend/test_backend.h"

using namespace Qov;

namespace {

struct ProfileTest : TestBackend {
  ProfileTest() { app.profile = std::make_shared<VnUserProfile>(); }
  void Refuse() {
    answer = [](const Sent&) { return Reply{"{}", 400}; };
  }
  ProfileService& service = app.profileService;
};

}  // namespace

TEST_CASE_FIXTURE(ProfileTest, "players see each other") {
  answer = [](const Sent&) {
    return Reply{R"({"Data": {"NickName": "Ada", "LeagueRank": 2, "TeamHeroIds": [1, 3], "Clan": null}})"};
  };
  const auto ada = Await(service.GetPublicProfile(12));
  CHECK(TakeSent()[0].path == "api/v1/game/profile/12");
  CHECK(ada->nickName == "Ada");
  CHECK(ada->leagueRank == GameLeagueRank::Wood3);
  CHECK(ada->teamHeroIds == std::vector{1, 3});
  Refuse();
  // A refused request gives an empty result, so callers have to test it before they read a name
  // from it.
  CHECK(!Await(service.GetPublicProfile(13)));
}

TEST_CASE_FIXTURE(ProfileTest, "the tutorial's step is kept here, whatever the backend says") {
  CHECK(Await(service.UpdateFtueStep({{}, 4, false})));
  CHECK(TakeSent()[0].body == R"({"FtueStep":4,"IsCompletedFtue":false})");
  Refuse();
  CHECK(!Await(service.UpdateFtueStep({{}, 5, true})));
  // Step 5 was refused and is kept all the same. After the logout below, step 6 is not kept, so
  // the value stays 5.
  CHECK(app.extendPlayerProfile.ftueStep == 5);
  CHECK(app.extendPlayerProfile.isCompletedFtue);
  app.isLoggedIn = false;
  CHECK(!Await(service.UpdateFtueStep({{}, 6, true})));
  CHECK(app.extendPlayerProfile.ftueStep == 5);
}

TEST_CASE_FIXTURE(ProfileTest, "each level of the adventure log is claimed once") {
  app.profile->claimedAdventureProgressionLevels = {4};
  CHECK(Await(service.ClaimClaimedAdventureProgressionLevels({3, 4, 3}, true)));
  // The 4 that was already claimed keeps its place, and the repeated 3 is added once.
  CHECK(service.GetClaimedAdventureProgressionLevels() == std::vector{4, 3});
}

TEST_CASE_FIXTURE(ProfileTest, "a team, and the end of an account") {
  UpdatePlayerTeamCommand team;
  team.slot2HeroId = 3;
  Await(service.SaveTeam(team));
  // Slots without a hero are written as null, not left out.
  CHECK(TakeSent()[0].body ==
        R"({"Slot1HeroId":null,"Slot2HeroId":3,"Slot3HeroId":null,"Slot4HeroId":null,"Slot5HeroId":null})");
  // Data is false here, yet the call counts as a success.
  answer = [](const Sent&) { return Reply{R"({"Data": false, "Error": null})"}; };
  CHECK(Await(service.DeleteAccount()));
  CHECK(TakeSent()[0].body == "{}");
  Refuse();
  CHECK(!Await(service.DeleteAccount()));
}
