/*
 * Checks how events are held back, reported once, given parameters and counted, without starting
 * real cloud services. ReportingGame puts a CloudManager and a CoreAnalytic on one node, and the
 * cases set the manager's initialized flag by hand to open the way for events. Sent lists the
 * names that arrived, in their order. The last case leaves events aside and follows two play time
 * counters over a pause.
 */
#include "game/core/analytics/core_analytic.h"

#include "engine/files/preferences.h"
#include "engine/services/analytics.h"
#include "game/core/time/game_time_helper.h"
#include "game/core/time/time_tracking.h"
#include "game/startup/cloud_manager.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

struct ReportingGame : DataFolder, TestLoop {
  Node* node = NewNode("managers");
  CloudManager* cloud = node->Add<CloudManager>();
  CoreAnalytic* analytic = node->Add<CoreAnalytic>();

  std::vector<std::string> Sent() {
    std::vector<std::string> names;
    for (const Analytics::Entry& entry : Analytics::Get().Events()) names.push_back(entry.event);
    return names;
  }
};

}  // namespace

TEST_CASE_FIXTURE(ReportingGame, "events from before the cloud services stand are sent later, in their order") {
  // This logs 51 events, early_0 to early_50, but 50 can wait, so early_50 is dropped.
  for (int i = 0; i <= 50; ++i) analytic->LogEvent(false, "early_" + std::to_string(i));
  CHECK(Sent().empty());
  cloud->initialized = true;
  // The cloud stands but the analytics refuse: nothing may leave the queue, and as it is full,
  // this event is lost.
  Analytics::Get().mood = ServiceMood::Refuses;
  analytic->LogEvent(false, "refused");

  Analytics::Get().mood = ServiceMood::Works;
  // This call sends the waiting events, but finds no room for its own. Of the 53 logged so far 50
  // arrive, early_0 to early_49, and from then on events go straight through.
  analytic->LogEvent(false, "one_too_many");
  REQUIRE(Sent().size() == 50);
  CHECK(Sent().front() == "early_0");
  CHECK(Sent().back() == "early_49");
  analytic->LogEvent(false, "now");
  CHECK(Sent().back() == "now");
}

TEST_CASE_FIXTURE(ReportingGame, "what happens for the first time is reported once on a device") {
  cloud->initialized = true;
  analytic->LogEvent(true, EventName::bc_terms_click);
  analytic->LogEvent(true, EventName::bc_support_click);  // the same text
  // The leading text is part of what is remembered: relic 3 and relic 4 count as two first times
  // under one event name, and the repeated relic 4 is left out.
  analytic->LogEvent("relic 3", true, EventName::bc_relic);
  analytic->LogEvent("relic 4", true, EventName::bc_relic);
  analytic->LogEvent("relic 4", true, EventName::bc_relic);
  CHECK(Sent() == std::vector<std::string>{"bc_support_click", "bc_relic_home", "bc_relic_home"});

  node->Add<TimeTracking>();
  Pass(2);
  // No loading time is given, so the 2 seconds that passed are reported with first_splash. The
  // second call brings its own 7, which is used as it is, and gives no second first_splash.
  analytic->TrackGameFlow("splash", {}, true, true);
  analytic->TrackGameFlow("splash", {{EventParam::loading_time, 7}}, true, true);
  const auto& events = Analytics::Get().Events();
  REQUIRE(events.size() == 6);
  CHECK(events[4].event == "first_splash");
  CHECK(std::get<double>(events[4].parameters[0].second) == doctest::Approx(2));
  CHECK(events[5].event == "splash");
  CHECK(events[5].parameters == Analytics::Parameters{{"loading_time", int64_t(7)}});
}

TEST_CASE_FIXTURE(ReportingGame, "parameters keep their kind and order; empty ones are left out") {
  cloud->initialized = true;
  // Whole numbers arrive as 64 bits and true as the text "True". The null entry disappears, and b
  // stays before a, so nothing is sorted by name.
  CoreAnalytic::SafeLogEvent(false, "e", {{"b", 0.5}, {"a", 3}, {"none", nullptr}, {"text", "x"}, {"yes", true}});
  CHECK(Analytics::Get().Events().back().parameters ==
        Analytics::Parameters{{"b", 0.5}, {"a", int64_t(3)}, {"text", "x"}, {"yes", "True"}});
  // Two rounds show that the properties add up: 1 + 1 gives 2, and 0.75 + 0.75 gives 1.5, both
  // held as text.
  for (int i = 0; i < 2; ++i) {
    analytic->LogUserPropertyNumberAscending(EventName::total_stage);
    analytic->LogUserPropertyFloatAdditive("spent", 0.75f);
  }
  CHECK(Analytics::Get().UserProperty("total_stage") == "2");
  CHECK(Analytics::Get().UserProperty("spent") == "1.5");
}

// Despite the name it does not round up throughout: 46 gives 60, but 75 gives 60 too, and 76 is
// the first of these to give 90. Zero is reported as 15, and long times end at 120.
TEST_CASE("durations are reported in few steps") {
  for (auto [seconds, step] : {std::pair{0, 15},
                               {15, 15},
                               {16, 30},
                               {45, 45},
                               {46, 60},
                               {75, 60},
                               {76, 90},
                               {105, 90},
                               {106, 120},
                               {10000, 120}})
    CHECK(CoreAnalytic::HelperRoundUpTimeBy15(seconds) == step);
}

TEST_CASE_FIXTURE(ReportingGame, "play time is counted over all runs, with and without breaks") {
  // What earlier runs left behind, on which both counters build.
  Preferences::SetInt("time_in_app", 100);
  Preferences::SetInt("time_in_app_no_ads", 50);
  auto* helper = node->Add<GameTimeHelper>();
  Pass(5);
  helper->OnPause(true);
  // These 30 seconds of pause belong to the first counter and not to the one without breaks.
  Pass(30);
  helper->OnPause(false);
  Pass(6);
  // 5 + 30 + 6 seconds pass, of which 40 are counted on top of 100; without the pause it is 10 on
  // top of 50. The stored numbers are one second behind the live ones.
  CHECK(GameTimeHelper::TimePlayInSecond() == 140);
  CHECK(GameTimeHelper::TimePlayInSecondNoAds() == 60);
  CHECK(Preferences::GetInt("time_in_app") == 139);
  CHECK(Preferences::GetInt("time_in_app_no_ads") == 59);
}
