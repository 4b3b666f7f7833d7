#include "engine/services/marketing.h"
#include "engine/services/remote_values.h"
#include "engine/services/sign_in.h"
#include "tests/engine/test_server.h"

using namespace Engine;

TEST_CASE("a rewarded video pays, then closes; one that is skipped only closes") {
  TestLoop loop;
  AdMediation& ads = AdMediation::Get();
  std::string story;
  ads.rewarded.Add([&](const AdMediation::Info& info) { story += "reward " + info.placement + " "; });
  ads.hidden.Add([&](const AdMediation::Info&) { story += "hidden "; });
  // Nothing has been loaded for this unit yet, and showing it then is an error of the caller.
  CHECK_THROWS(ads.Show(AdMediation::Format::Rewarded, "unit", "revive"));
  for (bool skips : {false, true}) {
    ads.playerSkips = skips;
    ads.Load(AdMediation::Format::Rewarded, "unit");
    loop.Pass(0.2f);
    REQUIRE(ads.IsReady("unit"));
    ads.Show(AdMediation::Format::Rewarded, "unit", "revive");
    // Showing uses the video up, so each round of the loop has to load again.
    CHECK(!ads.IsReady("unit"));
    loop.Pass(1.2f);
  }
  CHECK(story == "reward revive hidden hidden ");
}

TEST_CASE("services behave as told") {
  TestLoop loop;
  RemoteValues& values = RemoteValues::Get();
  values.SetDefaults({{"lives", "3"}, {"name", "x"}});
  values.Publish({{"lives", "5"}});
  values.mood = ServiceMood::Offline;
  values.Fetch();
  loop.Pass(0.2f);
  CHECK(values.Info().status == RemoteValues::Status::Failure);
  values.mood = ServiceMood::Works;
  values.Fetch();
  loop.Pass(0.2f);
  // Fetched values wait apart: the default 3 is in force until Activate brings in the 5.
  CHECK(values.Integer("lives") == 3);
  values.Activate();
  CHECK(values.Integer("lives") == 5);
  // The value is there but "x" can't be read as a number, which throws instead of giving zero.
  CHECK_THROWS_AS(values.Number("name"), ServiceFailure);

  SocialNetwork& social = SocialNetwork::Get();
  social.mood = ServiceMood::Refuses;
  Task<SocialNetwork::Result> refused = social.LogIn({"email"});
  loop.Pass(0.2f);
  CHECK(refused.IsDone());
  CHECK(!social.IsLoggedIn());
}

TEST_CASE_FIXTURE(TestServer, "remote values may come from a document") {
  ExpectError("/garbled: ");
  server.Get("/values", [](const httplib::Request&, httplib::Response& response) {
    response.set_content(R"({"lives": "5"})", "application/json");
  });
  server.Get("/garbled", [](const httplib::Request&, httplib::Response& response) { response.set_content("[", ""); });
  RemoteValues& values = RemoteValues::Get();
  for (const char* path : {"/values", "/garbled", "/nothing"}) {
    values.source = root + path;
    Run(values.Fetch());
    values.Activate();
    // Only the first path delivers anything; after the garbled and the missing document the 5 from
    // before stays in force.
    CHECK(values.Integer("lives") == 5);
    CHECK((values.Info().status == RemoteValues::Status::Success) == (path == std::string("/values")));
  }
}
