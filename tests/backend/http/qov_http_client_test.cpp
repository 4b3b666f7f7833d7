/*
 * Sends calls through the app's HTTP client to a small backend whose replies a test sets in
 * answer, and looks at the result, at what arrived there and at what the app keeps. TakeSent
 * empties the list of requests, so a test takes them after each round to count the next one
 * afresh. The replies are made on another thread than the one that runs the frames, which is why
 * values that both sides change are atomic. Settings, tokens and preferences are shared with the
 * client and carry over from one round of a test to the next.
 */
#include "game/backend/http/qov_http_client.h"

#include <sys/stat.h>

#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/services/analytics.h"
#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/startup/cloud_manager.h"
#include "tests/backend/test_backend.h"

using namespace Qov;

namespace {

// Goes out with capital names, as "Text" and "Number", but is read with small ones too.
struct Greeting : UpperCaseRecord {
  std::string text;
  int number = 0;
  FIELDS(Greeting, text, number)
};

struct ClientTest : TestBackend {
  // The player is held up by default, so that a test can see whether the waiting ends with the
  // call.
  Task<ServiceResult<Greeting>> Greet(RequestOptions options = {.showLoading = true}) {
    return app.httpClient.GenericRequest<Greeting>("greet", MethodType::Post, Greeting{{}, "hello", 1}, options);
  }
  bool IsPlayerHeldUp() const { return LoadingFX::Instance()->IsLoading(); }
};

}  // namespace

TEST_CASE_FIXTURE(ClientTest, "whatever the backend answers becomes a result, and the player can go on") {
  ExpectError("unreadable answer");
  struct Case {
    const char* body;
    int status;
    int code;  // of the error, 0 for none
    // Of the error, or the greeting's text if there is none.
    const char* message;
    size_t attempts = 1;
  };
  // A body that is empty or no object gives 600, one that can't be read 997. A refusal such as 400
  // or 403 keeps its status as the code and its whole body as the message. 404, 500 and 429 are
  // tried three times; after that the first two end as a timeout with 997, while 429 hands on its
  // last answer.
  for (const Case& one : {
           Case{R"({"Data": {"Text": "hi", "Number": 2}, "Error": null})", 200, 0, "hi"},
           {R"({"error": null, "data": {"text": "hi", "more": []}})", 200, 0, "hi"},
           {R"({"Error": null})", 200, 0, ""},
           {R"({"Data": null, "Error": {"Message": "User is ban", "Code": 51, "TrackCode": null}})", 200, 51,
            "User is ban"},
           {"", 200, 600, "Service Provider failed to return as expected."},
           {" \n", 200, 600, "Service Provider failed to return as expected."},
           {"[]", 200, 600, "Service Provider failed to return as expected."},
           {"<html>Welcome to our hotel!</html>", 200, 997, "Engine::DataError"},
           {R"({"Data": {"Text": "h)", 200, 997, "Engine::DataError"},
           {R"({"Data": {"Text": "hi", "Number": "many"}})", 200, 997, "Engine::DataError"},
           {R"({"Data": null, "Error": {"Code": 5}})", 400, 400, R"({"Data": null, "Error": {"Code": 5}})"},
           {"no", 403, 403, "no"},
           {"where?", 404, 997, "Engine::HttpTimeout", 3},
           {"", 500, 997, "Engine::HttpTimeout", 3},
           {"later", 429, 429, "later", 3},
       }) {
    CAPTURE(one.body);
    CAPTURE(one.status);
    answer = [&](const Sent&) { return Reply{one.body, one.status}; };
    auto asked = Greet();
    // No frame has run since the call was made, so the waiting has to begin within the call
    // itself.
    CHECK(IsPlayerHeldUp());
    const auto result = Await(std::move(asked));
    CHECK(!IsPlayerHeldUp());
    CHECK(result.Succeeded() == !one.code);
    CHECK((result.error ? result.error->code : 0) == one.code);
    // An answer without data counts as a success, and its text as empty.
    CHECK((result.error ? result.error->message : result.data.value_or(Greeting()).text) == one.message);
    // An error never comes with data, even if the body had some.
    if (!result.Succeeded()) CHECK(!result.data);
    const auto requests = TakeSent();
    REQUIRE(requests.size() == one.attempts);
    CHECK(requests[0].path == "greet");
    CHECK(requests[0].body == R"({"Text":"hello","Number":1})");
    CHECK(requests[0].token == "Bearer access1");
  }
}

TEST_CASE_FIXTURE(ClientTest, "a request is repeated while the backend is out of order, less and less often") {
  // Counted down on the backend's thread. The first two requests break off and the third is
  // answered.
  std::atomic<int> failures = 2;
  answer = [&](const Sent&) { return failures-- > 0 ? Reply{.breaksOff = true} : Reply(); };
  double began = Time::Real();
  CHECK(Await(Greet()).Succeeded());
  CHECK(TakeSent().size() == 3);
  // Two failures cost a wait of 3 and one of 9 seconds. The tolerance leaves room for the frames
  // in between.
  CHECK(Time::Real() - began == doctest::Approx(3 + 9).epsilon(0.05));

  // More than are ever tried, so the client gives up. A last wait of 15 seconds comes before that,
  // which makes 27.
  failures = 1000;
  began = Time::Real();
  CHECK(Await(Greet()).error->code == 997);
  CHECK(Time::Real() - began == doctest::Approx(3 + 9 + 15).epsilon(0.05));
}

TEST_CASE_FIXTURE(ClientTest, "the player may stop waiting for an answer that doesn't come") {
  std::atomic<bool> isStuck = true;
  // Holds up just the greeting, so that other calls are answered meanwhile.
  answer = [&](const Sent& one) {
    while (isStuck && one.path == "greet") std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return Reply();
  };
  auto asked = Greet({.showLoading = true});
  CHECK_FALSE(FindNode("Cancel"));  // most come at once
  // Another call comes and goes while the first one hangs; the button must appear all the same,
  // and end the first.
  app.httpClient.GenericRequest<Greeting>("other", MethodType::Post);
  while (!FindNode("Cancel")) RunFrameWithNetwork();
  FindNode("Cancel")->Get<Button>()->Click();
  CHECK(Await(std::move(asked)).error->message == "Engine::Cancelled");
  CHECK(!IsPlayerHeldUp());
  // Has to come before the requests are finished, which would wait forever for a reply that is
  // held up. They must end within the test, since the reply uses its variables.
  isStuck = false;
  FinishRequests();
}

TEST_CASE_FIXTURE(ClientTest, "only a signed-in player sends what needs one") {
  // A call that is held back succeeds as well, without data, so only the number of requests tells
  // whether it went out.
  auto countSent = [&](RequestOptions options) {
    CHECK(Await(Greet(options)).Succeeded());
    return TakeSent().size();
  };
  CHECK(countSent({}) == 1);
  CoreData::Instance()->globalData.hasSetName = false;
  CHECK(countSent({}) == 0);
  // Either option is enough to send a call for a player who has no name yet.
  CHECK(countSent({.skipCheckAuth = true}) == 1);
  CHECK(countSent({.requireAuth = false}) == 1);
  CoreData::Instance()->globalData.hasSetName = true;
  app.isLoggedIn = false;
  CHECK(countSent({}) == 0);
  CHECK(!IsPlayerHeldUp());
}

// ---- tokens

namespace {

/// Takes the first player's tokens no longer, and gives others for "refresh1".
Reply Expired(const Sent& request) {
  // The quotes make sure that the whole token is compared. As "refresh2" is refused, a second
  // renewal would fail and show up in the tests.
  if (request.path.ends_with("refresh-token"))
    return request.body.find("\"refresh1\"") == request.body.npos
               ? Reply{"", 401}
               : Reply{R"({"Data": {"AccessToken": "access2", "RefreshToken": "refresh2"}})"};
  return request.token == "Bearer access2" ? Reply() : Reply{"who?", 401};
}

size_t CountRefreshes(const std::vector<Sent>& requests) {
  return size_t(std::ranges::count_if(requests, [](const Sent& one) { return one.path.ends_with("refresh-token"); }));
}

}  // namespace

TEST_CASE_FIXTURE(ClientTest, "calls whose tokens ran out get new ones once, and are sent again") {
  answer = Expired;
  // Both go out with "access1" before either hears that it has run out.
  auto first = Greet(), second = Greet();
  CHECK(Await(std::move(first)).Succeeded());
  CHECK(Await(std::move(second)).Succeeded());
  const auto requests = TakeSent();
  // Two refused calls, one renewal for both, and the two calls again.
  CHECK(requests.size() == 5);
  CHECK(CountRefreshes(requests) == 1);
  CHECK(app.httpClient.RefreshToken() == "refresh2");
  CHECK(!IsPlayerHeldUp());

  app.httpClient.SetAccessToken("access1");  // as if it had been sent before the others heard
  // The time is when the refused call was sent. The tokens are newer than that, so the call can
  // simply be repeated, and nothing is asked of the backend.
  CHECK(Await(app.httpClient.RefreshAuthentication(DateTime::UtcNow() - TimeSpan::FromMinutes(1))));
  CHECK(TakeSent().empty());
}

TEST_CASE_FIXTURE(ClientTest, "a refused refresh leaves everything as it was") {
  // Not only refusals: an answer with status 200 that brings no tokens has to count as a failed
  // renewal too, or the client would overwrite good tokens with nothing.
  for (const Reply& refused : {Reply{"", 401}, Reply{"", 403}, Reply{R"({"Data": {}})"}, Reply{R"({"Data": {}})", 400},
                               Reply{R"({"Data": null, "Error": {"Code": 1}})"}, Reply{""}}) {
    CAPTURE(refused.body);
    CAPTURE(refused.status);
    answer = [&](const Sent& request) { return request.path == "greet" ? Reply{"who?", 401} : refused; };
    const auto result = Await(Greet());
    // The player hears how their own call ended, not how the renewal did.
    CHECK(result.error->code == 401);
    CHECK(result.error->message == "who?");
    // The call and one renewal. Without new tokens the call isn't sent again.
    CHECK(TakeSent().size() == 2);
    CHECK(app.httpClient.AccessToken() == "access1");
    CHECK(app.httpClient.RefreshToken() == "refresh1");
    CHECK(!IsPlayerHeldUp());
  }
}

TEST_CASE_FIXTURE(ClientTest, "tokens from a clock that was ahead are renewed all the same") {
  answer = Expired;
  // The tokens seem to have been set two days from now, later than any call that is refused today.
  // A client that went by this alone would take them for renewed already and never ask for new
  // ones.
  Preferences::SetText("QovHttpClient_LastSuccessSetAuthenticationToken",
                       (DateTime::UtcNow() + TimeSpan::FromDays(2)).ToIso());
  CHECK(Await(Greet()).Succeeded());
}

TEST_CASE_FIXTURE(ClientTest,
                  "who signs out while tokens are renewed stays signed out, and nobody else sends their call") {
  for (const bool isFollowed : {false, true}) {
    // The round before has left other tokens, and the backend renews just the first ones.
    app.httpClient.SetAuthenticationCredentials(Credentials("1"));
    app.id = "7";
    std::atomic<bool> isRenewing = false, isHere = true;
    // Tells when the renewal has arrived and keeps its answer back, so that the player can change
    // in between.
    answer = [&](const Sent& request) {
      if (request.path.ends_with("refresh-token"))
        for (isRenewing = true; isHere;) std::this_thread::yield();
      return Expired(request);
    };
    auto asked = Greet();
    while (!isRenewing) Frame();
    // Empty tokens are a player who signed out, the others one who signed in after that.
    app.httpClient.SetAccessToken(isFollowed ? "access of another" : "");
    app.httpClient.SetRefreshToken(isFollowed ? "refresh of another" : "");
    app.id = "8";
    // Now the renewal succeeds and brings "access2", which belongs to nobody here any more.
    isHere = false;
    CHECK(Await(std::move(asked)).error->code == 401);
    CHECK(TakeSent().size() == 2);  // the call and the renewal
    // The late tokens must neither sign the player in again nor replace those of the next one.
    CHECK(app.httpClient.AccessToken() == (isFollowed ? "access of another" : ""));
  }
}

TEST_CASE_FIXTURE(ClientTest, "neither log nor preferences tell a token") {
  ExpectError("unreadable answer");
  struct Listener : ::Engine::LogListener {
    // Gathers everything that is logged from here on, at whatever level.
    void Hear(LogLevel, std::string_view message) override { (text += message) += "\n"; }
    std::string text;
  } log;
  const std::string whole = R"({"Data": {"Id": 7, "AccessToken": "SECRET-access", "RefreshToken": "SECRET-refresh"}})";
  std::string body = whole;
  answer = [&](const Sent&) { return Reply{body}; };
  auto login = [&] {
    UserLoginCommand command;
    command.cloudTokenId = command.localUserId = "SECRET";
    return Await(app.authService.Login(command));
  };
  CHECK(login());
  // Cut in the middle of the access token, in the middle of the refresh token, and just before the
  // last brace. An error that quoted what it couldn't read would give a token away.
  for (size_t length : {whole.find("-access") + 4, whole.size() - 4, whole.size() - 1}) {
    body = whole.substr(0, length);
    CHECK(!login());
  }
  // Readable JSON, but text where a number belongs; the complaint about it mustn't quote the text.
  body = R"({"Data": {"Id": "SECRET"}})";
  CHECK(!login());
  // Shows that the listener did hear of the request; otherwise finding no token would prove
  // nothing.
  CHECK(log.text.find("UserLoginCommand") != log.text.npos);
  CHECK(log.text.find("SECRET") == log.text.npos);

  // Writes the preferences out, since the file is read directly next.
  Preferences::Flush();
  const std::string kept = *Files::Read(Files::Persistent() + "/preferences.json");
  CHECK(kept.find("QovHttpClient_AccessToken") != kept.npos);
  CHECK(kept.find("SECRET") == kept.npos);
  struct stat key{};
  REQUIRE(::stat((Files::Persistent() + "/device_key").c_str(), &key) == 0);
  // Only the owner may read or write the key that opens the tokens.
  CHECK((key.st_mode & 0777) == 0600);
  // The failed logins since then haven't touched the tokens of the first one.
  CHECK(app.httpClient.AccessToken() == "SECRET-access");

  std::string damaged = Preferences::GetText("QovHttpClient_AccessToken");
  // Changes one character at a time, to one that surely differs. What comes out is either nothing
  // or the whole token, but never a different text that would be sent as one.
  for (size_t i = 0; i < damaged.size(); ++i) {
    std::string other = damaged;
    other[i] = other[i] == 'A' ? 'B' : 'A';
    Preferences::SetText("QovHttpClient_AccessToken", other);
    const std::string opened = app.httpClient.AccessToken();
    CHECK((opened.empty() || opened == "SECRET-access"));
  }
}

// ---- addresses, reports

TEST_CASE_FIXTURE(ClientTest, "plain HTTP only reaches this machine") {
  struct Case {
    const char *scheme, *rootUrl, *address;
  };
  for (const Case& one : {Case{"https", "play.example.com", "https://play.example.com/greet"},
                          {"https", "127.0.0.1:80", "https://127.0.0.1:80/greet"},
                          {"http", "127.0.0.1:18080", "http://127.0.0.1:18080/greet"},
                          {"http", "localhost", "http://localhost/greet"},
                          {"http", "[::1]:80", "http://[::1]:80/greet"},
                          {"http", "play.example.com", "https://play.example.com/greet"},
                          {"http", "127.0.0.1.example.com", "https://127.0.0.1.example.com/greet"},
                          {"http", "localhost:80@example.com", "https://localhost:80@example.com/greet"}}) {
    BackendSettings::Get().scheme = one.scheme;
    BackendSettings::Get().rootUrl = one.rootUrl;
    CHECK(QovHttpClient::BuildQueryString("greet", {}) == one.address);
  }
  CHECK(QovHttpClient::BuildQueryString("a/", PaginationParameter().ToDictionary())
            .ends_with("/a/?currentPage=1&pageSize=20"));
  // The space becomes a plus and the umlaut its two UTF-8 bytes. The & and the + of the value have
  // to be escaped, or they would be read as the next parameter and as a space.
  CHECK(QovHttpClient::BuildQueryString("a", {{"Nick name", "Jörg & Co+"}})
            .ends_with("/a?Nick+name=J%C3%B6rg+%26+Co%2B"));
}

TEST_CASE_FIXTURE(ClientTest, "each call is reported once, as it ended") {
  Node* managers = NewNode("managers");
  managers->Add<CloudManager>()->initialized = true;
  managers->Add<CoreAnalytic>();
  // Lets the managers start before the first call is reported.
  Frame();
  struct Case {
    int status;
    const char* report;
  };
  // Longer than a report takes: its first 100 characters are kept.
  const std::string path(150, 'x');
  // A call that was given up has no status of its own and is reported with -1, and once for all
  // three tries.
  for (const Case& one : {Case{200, "Get 200 True False "},
                          {400, "Get 400 False False "},
                          {500, "Get -1 False True Engine::HttpTimeout: Over 3 time retry"}}) {
    answer = [&](const Sent&) { return Reply{"{}", one.status}; };
    const size_t before = Analytics::Get().Events().size();
    Await(app.httpClient.GetDataAsync<Greeting>(path));
    const auto& events = Analytics::Get().Events();
    REQUIRE(events.size() == before + 1);
    CHECK(events.back().event == "execution_api");
    Map<std::string, std::string> told;
    for (const auto& [name, value] : events.back().parameters)
      told[name] = std::visit([](const auto& content) { return Value(content).Text(); }, value);
    CHECK(told["method"] + " " + told["status_code"] + " " + told["success"] + " " + told["timeout"] + " " +
              told["exception"] ==
          one.report);
    CHECK(told["api_path"] == path.substr(0, 100));
    CHECK(told["is_network_available"] == "True");
  }
  answer = [](const Sent&) { return Reply(); };
  Await(app.httpClient.GetDataAsync<Greeting>(path, {.requireLog = false}));
  // One for each of the three cases above, and none for the call that asked not to be logged.
  CHECK(Analytics::Get().Events().size() == 3);
}
