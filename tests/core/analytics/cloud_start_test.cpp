/*
 * Starts the cloud, reporting and social components together on one node and checks what reaches
 * the analytics and attribution logs as time is moved on by hand. Phone builds that node in Start,
 * while Reported and Attributed turn the two logs into one string each, so a single comparison
 * covers names, order and repeats. Moods, reachability and published values are set before Start,
 * so that the components meet them from their first step. The later cases look at single parts: a
 * sign-in, the values told about an advertisement, and remote values.
 */
#include "engine/files/device.h"
#include "engine/files/preferences.h"
#include "engine/services/analytics.h"
#include "engine/services/marketing.h"
#include "engine/services/remote_values.h"
#include "engine/services/sign_in.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/analytics/attribution_manager.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/analytics/facebook_init.h"
#include "game/core/analytics/mapping_user_id_tracking.h"
#include "game/core/time/time_tracking.h"
#include "game/startup/cloud_initializer.h"
#include "game/startup/cloud_manager.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

struct Phone : DataFolder, TestLoop {
  Node* node = nullptr;

  // Called by the test and not by a constructor, so that a case can first spoil a service or the
  // connection.
  void Start() {
    DefineScene("InitialScene", [](Node&) {});
    node = NewNode("managers");
    node->Add<CloudInitializer>();
    node->Add<CloudManager>();
    node->Add<CoreAnalytic>();
    node->Add<Qov::RemoteConfigSDK>();
    node->Add<FacebookInit>();
    node->Add<AttributionManager>();
    node->Add<MappingUserIdTracking>();
    node->Add<TimeTracking>();
  }
  /// Without the steps of the start.
  std::string Reported() {
    // A blank follows each name, the last one too, which is why the expected strings end with one.
    std::string names;
    for (const Analytics::Entry& entry : Analytics::Get().Events())
      if (entry.event.find("splash_scene") == std::string::npos) names += entry.event + " ";
    return names;
  }
};

std::string Attributed() {
  std::string story;
  for (const Attribution::Entry& entry : Attribution::Get().Events()) {
    story += entry.event;
    // Marks an entry that carries a user id, so mapping_id without one and mapping_id+id can be
    // told apart in the expected text.
    if (!entry.values.Get("user_pseudo_id").empty()) story += "+id";
    story += " ";
  }
  return story;
}

}  // namespace

TEST_CASE_FIXTURE(Phone, "the cloud services start, and the others after them") {
  SUBCASE("all is well") {
    Start();
    Pass(12);
    CHECK(Reported() == "fb_init fb_init_success mapping_id ");
    CHECK(Attributed() == "mapping_id+id af_session ");
    CHECK(Attribution::Get().Events()[0].values.Get("idfv") == Device::Id());
    // Ten more seconds must add nothing: both events go out once for a start.
    Pass(10);
    CHECK(Attributed() == "mapping_id+id af_session ");
    // A second call after success is not reported again, so the list stays as it was.
    FacebookInit::instance->InitializeFacebook();
    CHECK(Reported() == "fb_init fb_init_success mapping_id ");
  }
  SUBCASE("the cloud library is missing on this phone") {
    // The remote values and the social network must come up even though the cloud manager stays
    // uninitialized.
    CloudLibrary::Get().mood = ServiceMood::Refuses;
    Start();
    Pass(2);
    CHECK(!CloudManager::instance->initialized);
    CHECK(Qov::RemoteConfigSDK::Instance()->loaded);
    CHECK(SocialNetwork::Get().IsInitialized());
  }
  SUBCASE("no connection") {
    Device::SetReachability(Device::Reachability::None);
    Start();
    // Without a connection the cloud manager still counts as initialized. What shows the
    // difference is fb_init_failed and a mapping_id that has no user id.
    Pass(40);
    CHECK(CloudManager::instance->initialized);
    CHECK(Qov::RemoteConfigSDK::Instance()->loaded);
    CHECK(Reported() == "fb_init fb_init_failed Call end loaded mapping_id ");
    CHECK(Attributed() == "mapping_id af_session ");
  }
  SUBCASE("everything takes its time, and the player keeps the advertising id private") {
    // With 7 seconds for each service, the cloud is not up after 6. After 12.5 the remote values
    // count as loaded and mapping_id has gone out without an id; by 17.5 the id has come and the
    // attribution service gets mapping_id a second time, now with it.
    for (Service* service : AllServices()) service->mood = ServiceMood::Slow, service->secondsWhenSlow = 7;
    Device::SetAdvertisingId("");
    Start();
    Pass(6);
    CHECK(!CloudManager::instance->initialized);
    Pass(6.5f);
    CHECK(Qov::RemoteConfigSDK::Instance()->loaded);  // with the built-in values; the answer comes later
    CHECK(Attributed() == "mapping_id af_session ");
    Pass(5);
    CHECK(Attributed() == "mapping_id af_session mapping_id+id ");
    // The id that came late is also stored on the device.
    CHECK(Preferences::GetText("_user_pseudo_id") != "");
    CHECK(Reported() == "fb_init mapping_id fb_init_success ");
  }
}

TEST_CASE_FIXTURE(Phone, "a sign-in waits until the social network stands") {
  SocialNetwork::Get().mood = ServiceMood::Refuses;
  auto* network = NewNode("network")->Add<FacebookInit>();
  int signedIn = 0;
  network->onFbLoggedIn = [&] { ++signedIn; };
  // The network refuses at this point, so the request has to be remembered. It is carried out when
  // InitializeFacebook succeeds later, and the callback runs exactly once.
  network->FacebookLogin();
  Pass(5);
  SocialNetwork::Get().mood = ServiceMood::Works;
  network->InitializeFacebook();
  Pass(1);
  CHECK(signedIn == 1);

  SocialNetwork::Get().LogOut();
  // Now the network has been started but turns the sign-in down: the callback must not run, so the
  // count stays at 1.
  SocialNetwork::Get().mood = ServiceMood::Refuses;
  network->FacebookLogin();
  Pass(1);
  CHECK(signedIn == 1);
}

TEST_CASE_FIXTURE(Phone, "what an advertisement earns is told with its place, if it has one") {
  Start();
  // Two frames are too short for the start events to be in the attribution log, so entries 0 and 1
  // below are the two advertisements.
  Frame(2);
  AttributionManager::instance->OnAdImpressionSuccess({"unit", "REWARDED", "network", "network place", "", 0.5});
  AttributionManager::instance->OnAdImpressionSuccess({"unit", "REWARDED", "network", "network place", "revive", 0.5});
  const auto& events = Attribution::Get().Events();
  // An empty place leaves the key out altogether and does not send an empty value.
  CHECK(!events[0].values.Contains("placement"));
  CHECK(events[1].values.Get("placement") == "revive");
  // The fourth field is what is sent as network, not the third.
  CHECK(events[1].values.Get("network") == "network place");
  CHECK(events[1].values.Get("revenue") == "0.5 USD");
}

TEST_CASE_FIXTURE(Phone, "remote values replace the built-in ones, except those that don't fit") {
  // Published before the start: "10" becomes a number and "yes" becomes true, but "soon" is no
  // number, so levelRpgUnlockShop keeps its built-in 6. The coefficient is not published at all
  // and stays 0.05.
  RemoteValues::Get().Publish(
      {{"heroLimitBreakStep", "10"}, {"enableRareBuff", "yes"}, {"levelRpgUnlockShop", "soon"}});
  Start();
  Pass(1);
  const Qov::RemoteConfigData& values = Qov::RemoteConfigSDK::Values();
  CHECK(values.heroLimitBreakStep == 10);
  CHECK(values.enableRareBuff);
  CHECK(values.levelRpgUnlockShop == 6);
  CHECK(values.gearLevelCoefficient == 0.05f);
}
