/*
 * Runs the retry handlers on a network that fails as listed, and the two other clients against the
 * small test backend. Outcome sends one message, runs frames until it has ended, and puts result,
 * attempts and time into one text to compare. The network goes on counting attempts for as long as
 * it lives, so a second message on it starts from the first one's number. The clients' tests set
 * answer before a call and take the requests afterwards.
 */
#include "game/backend/http/retry_handler.h"

#include "game/backend/http/ms_http_client.h"
#include "game/backend/http/qov_admin_http_client.h"
#include "game/backend/http/qov_http_path_const.h"
#include "tests/backend/test_backend.h"

using namespace Qov;

namespace {

/// Ends in what a test lists, the last again and again: a status, or how the network fails.
struct Network : HttpHandler {
  // Negative, so that they can stand in one list with statuses.
  enum Trouble { Broken = -1, Wrapped = -2, Strange = -3 };
  std::vector<int> outcomes;
  size_t attempts = 0;

  Task<HttpAnswer> Send(HttpMessage, Cancellation) override {
    // Past the end of the list the last outcome is used again, while attempts goes on counting.
    const int outcome = outcomes[std::min(attempts++, outcomes.size() - 1)];
    if (outcome == Strange) throw std::logic_error("strange");
    if (outcome == Broken) throw SocketFailure("broken");
    // The network's failure is only nested in the one that gets out, so a handler has to look
    // inside to know that another try makes sense.
    if (outcome == Wrapped) try {
        throw SocketFailure("broken");
      } catch (...) {
        std::throw_with_nested(std::runtime_error("wrapped"));
      }
    co_return HttpAnswer{outcome, "", {}};
  }
};

/// "status or failure, after how many attempts and seconds"
std::string Outcome(TestLoop& loop, Network& network, HttpHandler& handler, Cancellation cancellation = {}) {
  const double began = Time::Real();
  Task<HttpAnswer> sending = handler.Send({}, cancellation);
  while (!sending.IsDone()) loop.Frame();
  // Tenths of a second, rounded down: 1.25 seconds become "12/10 s".
  const std::string effort =
      ", " + std::to_string(network.attempts) + ", " + std::to_string(int((Time::Real() - began) * 10)) + "/10 s";
  try {
    // Throws here if the sending has failed, and the failure's text takes the place of the status.
    return std::to_string(sending.await_resume().status) + effort;
  } catch (const std::exception& failure) {
    return failure.what() + effort;
  }
}

}  // namespace

TEST_CASE("downloads are tried three times while the network fails or the server is busy") {
  TestLoop loop;
  struct Case {
    std::vector<int> outcomes;
    const char* result;
  };
  // The waits grow from 0.3 to 0.9 and 1.5 seconds. With 429, a broken connection and 404 there
  // are two of them, 1.2 seconds; when all three tries fail the third wait is added, which makes
  // 2.7. A 500 is handed on at once, and so is a failure that isn't the network's.
  for (const Case& one : {Case{{200}, "200, 1, 0/10 s"},
                          {{500}, "500, 1, 0/10 s"},
                          {{503, 200}, "200, 2, 3/10 s"},
                          {{429, Network::Broken, 404}, "404, 3, 12/10 s"},
                          {{503}, "Over 3 time retry, 3, 27/10 s"},
                          {{Network::Wrapped}, "Over 3 time retry, 3, 27/10 s"},
                          {{Network::Strange}, "strange, 1, 0/10 s"}}) {
    auto network = std::make_shared<Network>();
    network->outcomes = one.outcomes;
    RetryHandler handler(network, 0.3f);
    CHECK(Outcome(loop, *network, handler) == one.result);
  }
  auto network = std::make_shared<Network>();
  network->outcomes = {503};
  RetryHandler handler(network);
  Cancellation cancellation;
  // Falls into the wait after the first try, which must end at once instead of leading to a
  // second.
  cancellation.CancelAfter(0.5f);
  CHECK(Outcome(loop, *network, handler, cancellation) == "cancelled, 1, 5/10 s");
}

TEST_CASE("the patient policy waits about twice as long each time, and hands on the last answer") {
  TestLoop loop;
  auto network = std::make_shared<Network>();
  // Four outcomes that are worth another try, and a fifth that is handed on although it is a
  // failure too.
  network->outcomes = {500, 408, Network::Broken, 429, 503};
  PolicyRetryHandler handler(network);
  const double began = Time::Real();
  CHECK(Outcome(loop, *network, handler).starts_with("503, 5"));
  // A range, as the waits only roughly double.
  CHECK(Time::Real() - began >= 15);
  CHECK(Time::Real() - began <= 45.5);
  // Five more tries on the same count, each ending in the last outcome of the list.
  CHECK(Outcome(loop, *network, handler).starts_with("503, 10"));
  network->outcomes = {404};
  CHECK(Outcome(loop, *network, handler) == "404, 11, 0/10 s");
}

TEST_CASE_FIXTURE(TestBackend, "the second transport hands on every answer") {
  MsHttpClient client;
  client.SetRequestHeader("Bearer", "one");
  // Replaces the first value; only "two" is sent.
  client.SetRequestHeader("Bearer", "two");
  answer = [](const Sent&) { return Reply{"down", 500}; };
  CHECK(Await(client.PostAsync(root + "/a", "{}", {})).status == 500);
  CHECK(HttpExtensions::ReadAsStringAsync(Await(client.GetAsync(root + "/b", {}))) == "down");
  const auto requests = TakeSent();
  // One request for each call: this client doesn't repeat a 500.
  REQUIRE(requests.size() == 2);
  CHECK(requests[0].body == "{}");
  CHECK(requests[1].path == "b");
  CHECK(requests[1].token == "Bearer two");
  answer = [](const Sent&) { return Reply{R"({"Message": "hello", "Code": 5})"}; };
  CHECK(HttpExtensions::ReadFromJsonAsync<ServiceError>(Await(client.GetAsync(root, {}))).code == 5);
}

TEST_CASE_FIXTURE(TestBackend, "every host is looked up at the resolver of the settings") {
  BackendSettings::Get().dnsResolver = "192.0.2.1";
  // The name isn't really looked up: the resolver's own address comes back.
  CHECK(CustomDnsResolver::Resolve("play.example.com") == "192.0.2.1");
}

TEST_CASE_FIXTURE(TestBackend, "developer tools get results, records or plain text") {
  ExpectError("Unhandled Exception for Request ExportToS3Request");
  ExpectError("EmptyServiceRequest: unreadable answer");
  BackendSettings& settings = BackendSettings::Get();
  // The tools have an address and a key of their own; here both lead to the test's backend.
  settings.adminRootUrl = settings.rootUrl;
  settings.adminApiKey = settings.apiKey;
  QovAdminHttpClient client;
  const std::string job = R"({"Id": "0b5c3f3e-7c8a-4f0e-9d59-3b1f2c6a7e10", "JobStatus": 3})";
  std::string body = "{\"Data\": " + job + "}";
  int status = 200;
  answer = [&](const Sent&) { return Reply{body, status}; };
  const std::string route = QovAdminHttpPathConst::GetBackgroundJobData({});
  CHECK(Await(client.GetDataAsync<AdminBackgroundJob>(route)).data->JobKey() ==
        "ImportExportData-0b5c3f3e-7c8a-4f0e-9d59-3b1f2c6a7e10");
  body = job;
  // The argument only picks the type to read, and its value isn't used.
  auto bare = [&]<class T>(T) {
    return Await(client.GenericRequestWithoutWrapper<T>(QovAdminHttpPathConst::ExportToS3Route, MethodType::Post,
                                                        ExportToS3Request{{}, "a.json", "{}"}));
  };
  CHECK(bare(AdminBackgroundJob()).jobStatus == AdminJobStatus::Success);
  // As text the body comes back unread, just as it was sent.
  CHECK(bare(std::string()) == job);
  CHECK(TakeSent().back().body == R"({"Path":"a.json","Content":"{}"})");
  status = 500;
  // Without the wrapper there is no place for an error, so a failure gives an empty value. The
  // wrapped call tells the status instead.
  CHECK(bare(std::string()).empty());
  CHECK(Await(client.GetDataAsync<AdminBackgroundJob>(route)).error->code == 500);
  status = 200, body = "[";
  // A record that can't be read is an untouched one, in its first state; the wrapped call says
  // 997.
  CHECK(bare(AdminBackgroundJob()).jobStatus == AdminJobStatus::Initialize);
  CHECK(Await(client.GetDataAsync<AdminBackgroundJob>(route)).error->code == 997);
}
