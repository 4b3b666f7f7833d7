/*
 * Checks where remote values come from and which of them are believed: the cloud service, failing
 * that a JSON document from a web address, and failing that the built-in values. Document is a
 * data folder and a small HTTP server in one, with a loader that is pointed at it. The cases set
 * the service's mood, start the loader, let time pass and read the values. Game time alone doesn't
 * bring an answer from the server, so PassWithRequests also waits in real time.
 */
#include "game/backend/remote_values/remote_config_sdk.h"

#include "engine/data/json.h"
#include "engine/net/web_request.h"
#include "engine/services/analytics.h"
#include "engine/services/remote_values.h"
#include "game/backend/remote_values/remote_config_utils.h"
#include "game/core/look/quality_manager.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_server.h"

using namespace Varnholt;
using Qov::RemoteConfigSDK;

namespace {

/// A document of remote values on a server that counts who asks for it.
struct Document : DataFolder, TestServer {
  // The server counts on a thread of its own while the test reads, hence atomic.
  std::atomic<int> asked = 0;
  // Two entries are awkward on purpose: "many" is no number, so the built-in 20 must stay, while
  // "true" as a text still counts as a bool.
  std::string text = R"({"maxStamina": 40, "minVersion": "0.9", "heroLimitBreakStep": "many", "camFOVBossMode": 7.5,
                           "enableGiftCode": "true"})";
  RemoteConfigSDK* loader = nullptr;

  Document() {
    Time::SetFixedFrame(Time::step);
    server.Get("/values", [this](const httplib::Request&, httplib::Response& response) {
      ++asked;
      response.set_content(text, "application/json");
    });
    loader = NewNode("loader")->Add<RemoteConfigSDK>();
    loader->remoteConfigData.cloudstorageRemoteConfigURL = root + "/values";
  }
  // Game time passes first, so that the loader's timers can start their requests. The loop then
  // sleeps until none is under way, and two more frames let the loader take in the answer.
  void PassWithRequests(float seconds) {
    Pass(seconds);
    while (RequestsUnderWay() > 0) {
      Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    Frame(2);
  }
};

}  // namespace

TEST_CASE_FIXTURE(Document, "without the cloud service a document gives the values, and leaves those that it lacks") {
  const Qov::RemoteConfigData& values = RemoteConfigSDK::Values();
  // doctest runs the case anew for each SUBCASE, with a fresh Document, so all three ways must
  // lead to the same values below.
  SUBCASE("the service can't be reached") {
    RemoteValues::Get().mood = ServiceMood::Offline;
    loader->Init(RemoteValues::Get());
  }
  SUBCASE("the service is missing") { loader->InitWithoutService(); }
  SUBCASE("the first address gives something else") {
    ExpectError("Remote values: line 1");
    server.Get("/garbled", [](const httplib::Request&, httplib::Response& response) {
      response.set_content("<html>", "text/html");
    });
    // This address is tried before the storage one. Its answer is no JSON, so the loader has to
    // report that and go on to /values.
    loader->remoteConfigData.cloudFrontURL = root + "/garbled";
    loader->InitWithoutService();
  }
  PassWithRequests(1);
  CHECK(loader->loaded);
  CHECK(values.maxStamina == 40);
  CHECK(values.camFOVBossMode == 7.5f);
  CHECK(values.enableGiftCode);
  CHECK(values.heroLimitBreakStep == 20);
  CHECK(values.amountGemToRevive == 200);
  CHECK(values.listHeroDefaultCanChose == std::vector{1, 2, 3});

  RemoteValues::Get().mood = ServiceMood::Offline;
  loader->InitRemoteConfig();
  PassWithRequests(1);
  CHECK(loader->loaded);
  // The second start must not fetch the document again.
  CHECK(asked == 1);
  loader->Reset();
  CHECK(!loader->loaded);
  CHECK(RemoteConfigSDK::GetParamFromRequest(WebRequest("https://there"))["url"].Text() == "https://there");
}

TEST_CASE_FIXTURE(Document, "nobody waits longer than five seconds for the values, and late ones still count") {
  RemoteValues::Get().mood = ServiceMood::Slow;
  // The service answers after 8 seconds, past the limit of five. At 4.8 seconds nothing is loaded;
  // at about 5.2 the document's 40 counts; four seconds later the service's 50 has replaced it.
  RemoteValues::Get().secondsWhenSlow = 8;
  RemoteValues::Get().Publish({{"maxStamina", "50"},
                               {"freeSecondHeroId", "4294967297"},
                               {"rerollLuckyWheelCount", "x"},
                               {"listHeroDefaultCanChose", "[10, 11]"},
                               {"timeAddaStamina", "600.5"}});
  loader->Init(RemoteValues::Get());
  Pass(4.8f);
  CHECK(!loader->loaded);
  PassWithRequests(0.4f);
  CHECK(loader->loaded);
  CHECK(RemoteConfigSDK::Values().maxStamina == 40);
  Pass(4);
  CHECK(RemoteConfigSDK::Values().maxStamina == 50);
  CHECK(RemoteConfigSDK::Values().freeSecondHeroId == 1);
  CHECK(RemoteConfigSDK::Values().rerollLuckyWheelCount == 0);
  CHECK(RemoteConfigSDK::Values().listHeroDefaultCanChose == std::vector{10, 11});
  CHECK(RemoteConfigSDK::Values().timeAddaStamina == 600.5f);
  CHECK(asked == 1);
}

TEST_CASE_FIXTURE(Document, "a second try has as long as the first, however long that took to fail") {
  RemoteValues& service = RemoteValues::Get();
  service.mood = ServiceMood::Slow;
  service.Publish({{"maxStamina", "50"}});
  loader->Init(service);
  Pass(3);
  service.mood = ServiceMood::Offline;
  // The service goes offline in the middle of the first try, which therefore ends early instead of
  // at its limit.
  PassWithRequests(2);
  REQUIRE(loader->loaded);
  service.mood = ServiceMood::Slow;
  loader->InitRemoteConfig();
  // Three seconds into the second try, but about eight after the first began. A limit left over
  // from the first would have run out by now and set loaded.
  Pass(3);
  CHECK(!loader->loaded);
  Pass(2);
  CHECK(loader->loaded);
  CHECK(RemoteConfigSDK::Values().maxStamina == 50);
}

TEST_CASE_FIXTURE(Document, "a list that goes wrong halfway leaves the one from before") {
  loader->Init(RemoteValues::Get());
  Pass(1);
  // Each goes wrong at another point: a text or a null as second element, no list at all, and a
  // missing end. Filling the live list element by element would leave {4} behind.
  for (const char* list : {R"([4, "x"])", "[4, null]", "null", "[4,"}) {
    CAPTURE(list);
    RemoteValues::Get().Publish({{"listHeroDefaultCanChose", list}});
    Await(loader->FetchDataAsync());
    CHECK(RemoteConfigSDK::Values().listHeroDefaultCanChose == std::vector{1, 2, 3});
  }
}

TEST_CASE_FIXTURE(Document, "a slip of whoever publishes the values gives nothing away, and spoils no battle") {
  const Qov::RemoteConfigData& values = RemoteConfigSDK::Values();
  // Some of these are malformed, such as "2oo" with letters for zeros. Others read well but lie
  // outside what the game can bear: shares of health above 1, a negative price, a camera value
  // that is no number.
  const Map<std::string, std::string> slips = {{"percentHealthRevivalByHeroCount", "5,7"},
                                               {"amountGemStep", "100,-200"},
                                               {"amountGemToRevive", "2oo"},
                                               {"staminaMinusOnPlay", "-5"},
                                               {"freeNormalGradeTimeInMinutes", "0"},
                                               {"maxDefenderRoundPerGame", "0"},
                                               {"immortalTimeInSecondsAfterRevive", "3000"},
                                               {"camFOVBossMode", "nan"}};
  // Used twice, because the same slips must be turned down whether the service or the document
  // brings them.
  auto expectBuiltIn = [&] {
    CHECK(values.percentHealthRevivalByHeroCount == "1.0,0.7,0.4");
    CHECK(values.amountGemStep == "100,200,300");
    CHECK(values.amountGemToRevive == 200);
    CHECK(values.staminaMinusOnPlay == 5);
    CHECK(values.freeNormalGradeTimeInMinutes == 720);
    CHECK(values.maxDefenderRoundPerGame == 5);
    CHECK(values.immortalTimeInSecondsAfterRevive == 3);
    CHECK(values.camFOVBossMode == 6);
  };
  loader->Init(RemoteValues::Get());
  Pass(1);
  RemoteValues::Get().Publish(slips);
  Await(loader->FetchDataAsync());
  expectBuiltIn();
  // These lie at the edge of what is allowed: one share instead of three, a cost of 0, and a first
  // step of 0. They must be taken, so the check may not refuse zero everywhere.
  RemoteValues::Get().Publish({{"percentHealthRevivalByHeroCount", "0.5"},
                               {"amountGemToRevive", "80"},
                               {"staminaMinusOnPlay", "0"},  // on a free weekend
                               {"amountGemStep", "0,100"}});
  Await(loader->FetchDataAsync());
  CHECK(values.percentHealthRevivalByHeroCount == "0.5");
  CHECK(values.amountGemToRevive == 80);
  CHECK(values.staminaMinusOnPlay == 0);
  CHECK(values.amountGemStep == "0,100");

  // Back to the built-in values, or those accepted just above would still be there for
  // expectBuiltIn to trip over. This clears the address as well, so it is set again below.
  loader->remoteConfigData = {};
  text = ToJson(slips);
  loader->remoteConfigData.cloudstorageRemoteConfigURL = root + "/values";
  RemoteValues::Get().mood = ServiceMood::Offline;
  loader->InitRemoteConfig();
  PassWithRequests(1);
  expectBuiltIn();
}

TEST_CASE("remote values hold lists and records as text") {
  DataFolder folder;
  using namespace Qov::RemoteConfigUtils;
  CHECK(GetIntArray("4,5", ',', {}) == std::vector{4, 5});
  // One empty item spoils the whole list: the fallback {7} comes back, not {1, 3}.
  CHECK(GetIntArray("1,,3", ',', {7}) == std::vector{7});
  CHECK(GetFloatArray("1.0|0.7", '|', {}) == std::vector{1.0f, 0.7f});
  // The values come in the order of the document, b before a, and the number turns into text. An
  // array in place of the record throws.
  CHECK(GetStringArray(R"({"b": "x", "a": 2})") == std::vector<std::string>{"x", "2"});
  CHECK_THROWS(GetStringArray("[1]"));
  std::vector<int> list;
  REQUIRE(IsGenericList(TypeOf<std::vector<int>>()));
  ParseToList(TypeOf<std::vector<int>>(), &list, "[6, 7]");
  CHECK(list == std::vector{6, 7});
  SetIsSetDefaultRemoteValues(true);
  CHECK(IsSetDefaultRemoteValues());
  // The text "12" becomes a number, while an object where a bool belongs leaves false and doesn't
  // spoil the rest of the record.
  const auto level = CastToClass<QualityLevel>(R"({"vram": "12", "enableShadows": {}})");
  CHECK(level.vram == 12);
  CHECK(!level.enableShadows);
}
