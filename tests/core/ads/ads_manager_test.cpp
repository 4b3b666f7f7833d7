/*
 * Plays through the showing of ads with a mediation service whose mood, speed and player the tests
 * can set. AdBreak builds the managers on one node and collects the answers to a video request as
 * words, so that their number and order can be compared in one string. A watched video answers
 * twice, first "paid" and then "closed", while one that is skipped or missing answers "closed"
 * alone. Since the rules for interstitials depend on the time passed, the waits between the calls
 * are part of each check.
 */
#include "game/core/ads/ads_manager.h"

#include "engine/base/developer_run.h"
#include "engine/files/device.h"
#include "engine/services/analytics.h"
#include "game/core/ads/ads_mediation.h"
#include "game/core/analytics/attribution_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/startup/cloud_manager.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

// The bases come first, so the data folder and the loop are there when the members create their
// nodes.
struct AdBreak : DataFolder, TestLoop {
  Node* node = NewNode("managers");
  CoreData* settings = node->Add<CoreData>();
  // Stands for the one who asks and is kept apart from the managers, so that it can be destroyed
  // while they live on.
  Node* asker = NewNode("asker");
  AdsManager* ads = nullptr;
  std::string answers;

  AdBreak() {
    node->Add<CloudManager>()->InitCloud();
    node->Add<CoreAnalytic>();
    node->Add<AttributionManager>();
    ads = node->Add<AdsManager>();
    // The mediation and the ids are in place before a test lets the first frame pass.
    ads->adn = node->Add<AdsMediation>();
    ads->remoteData = NewAsset<MediationRemoteData>();
    ads->remoteData->inter = "inter";
    ads->remoteData->reward = "reward";
  }
  void Watch() {
    ads->ShowRewardAds(VideoReward::Revive, {asker, [this](bool paid) { answers += paid ? "paid " : "closed "; }},
                       "defeat_revive");
  }
  // If no ad is shown, the callback comes during the call itself, so a flag that is still false
  // means that one is playing. Only then do 1.5 seconds pass, which counts toward the waits of the
  // test. In both cases the callback must have come in the end.
  bool ShowsInterstitial() {
    bool isClosed = false;
    ads->CheckAndShowInterstitialAds({asker, [&isClosed] { isClosed = true; }}, "home");
    bool isShown = !isClosed;
    if (isShown) Pass(1.5f);
    CHECK(isClosed);
    return isShown;
  }
  int Reported(const std::string& event) {
    return int(std::ranges::count(Analytics::Get().Events(), event, &Analytics::Entry::event));
  }
};

}  // namespace

TEST_CASE_FIXTURE(AdBreak, "a watched video pays once, and keeps the next interstitial away for a while") {
  // Gets past the quiet time after the start, so that the refusals below are due to the video.
  Pass(40);
  Watch();
  Pass(1.5f);
  CHECK(answers == "paid closed ");
  CHECK(Reported("ad_impression") == 1);
  CHECK(Reported("videoads_finish") == 1);
  CHECK(!ShowsInterstitial());
  Pass(14);
  // Still refused about 14 seconds after the video, but granted a second later.
  CHECK(!ShowsInterstitial());
  Pass(1);
  CHECK(ShowsInterstitial());
  CHECK(Reported("ad_impression") == 1);  // only videos are reported

  // A skipped video adds "closed" without "paid".
  AdMediation::Get().playerSkips = true;
  Watch();
  Pass(1.5f);
  CHECK(answers == "paid closed closed ");
}

TEST_CASE_FIXTURE(AdBreak, "interstitials leave the player alone for a while after the start, and every other time") {
  Pass(29);
  CHECK(!settings->globalData.isFirstOpen);
  // Refused at 29 seconds and granted at 31.
  CHECK(!ShowsInterstitial());
  Pass(2);
  CHECK(ShowsInterstitial());
  Pass(31);
  // Enough time has passed, yet this one is passed over and the next, right after it, is shown.
  CHECK(!ShowsInterstitial());
  CHECK(ShowsInterstitial());
  Pass(31);
  CHECK(!ShowsInterstitial());
  settings->globalData.noAds = true;
  // By the alternation this would be the turn to show one, so the refusal comes from noAds.
  CHECK(!ShowsInterstitial());
}

TEST_CASE_FIXTURE(AdBreak, "whoever asks for a video gets an answer, also when there is none") {
  AdMediation& service = AdMediation::Get();
  SUBCASE("no connection at the start") {
    Device::SetReachability(Device::Reachability::None);
    Pass(1);
    Watch();
    CHECK(answers == "closed ");
    Pass(1);
    Device::SetReachability(std::nullopt);
    // The connection is back but no video is loaded yet, so the answer is "closed"; a second later
    // there is one.
    Watch();
    Pass(1);
    Watch();
    Pass(1.5f);
    CHECK(answers == "closed closed paid closed ");
  }
  SUBCASE("nothing to show") {
    Pass(0.2f);
    service.mood = ServiceMood::Refuses;
    Pass(31);
    Watch();
    CHECK(answers == "closed ");
    CHECK(!ShowsInterstitial());
    service.mood = ServiceMood::Works;
    Pass(1);
    CHECK(!ShowsInterstitial());  // it was this one's turn
    CHECK(ShowsInterstitial());
    Watch();  // finds none, and asks for one
    Pass(1);
    Watch();
    Pass(1.5f);
    CHECK(answers == "closed closed paid closed ");
  }
  SUBCASE("loaded, but it can't be shown") {
    Pass(31);
    service.mood = ServiceMood::Refuses;
    Watch();
    // The callback doesn't come at once, so the helper counts this one as shown, and also checks
    // that it ends.
    CHECK(ShowsInterstitial());  // and is over
    CHECK(answers == "closed ");
  }
  SUBCASE("slow") {
    service.mood = ServiceMood::Slow;
    Pass(2);
    Watch();
    CHECK(answers == "closed ");
    // Two seconds were too few for the slow service to load a video, five are enough.
    Pass(3);
    Watch();
    Pass(1.5f);
    CHECK(answers == "closed paid closed ");
  }
  SUBCASE("developers need not watch") {
    PlayerPrefsData::SetAdsDebug(true);
    Watch();
    CHECK(answers == "closed ");  // a player who has it set does
    answers.clear();
    SetDeveloperRun(true);
    Watch();
    CHECK(answers == "paid ");
    CHECK(Reported("videoads_finish") == 0);  // waits for the cloud
    Pass(1);
    Watch();
    // Both count by now: the one that was held back and the one just asked for.
    CHECK(Reported("videoads_finish") == 2);
    // The setting is not a member of the fixture, so it is put back by hand for the tests that
    // follow.
    SetDeveloperRun(false);
  }
}

TEST_CASE_FIXTURE(AdBreak, "who has gone while the video played is not called") {
  Pass(1);
  Watch();
  Destroy(asker);
  Pass(1.5f);
  CHECK(Reported("videoads_finish") == 1);
  // The video still counts as finished, but the callback is dropped together with its asker.
  CHECK(answers == "");
}
