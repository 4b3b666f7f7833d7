#include "tests/server/floods.h"

#include "server/net/handlers.h"
#include "tests/drivers/few_or_many.h"
#include "tests/server/device.h"
#include "tests/server/test_backend.h"

using namespace Server;

namespace {

/// What nobody should wait for, on a machine that is busy with other tests and looks after its memory. `others_wait_ms`
/// measures it by itself.
constexpr double tooLong = 700;  // milliseconds
const double seconds = FewOrMany(2, 60);

}  // namespace

TEST_CASE("live messages ahead of their turn hold up no request, and no other live connection") {
  TestBackend test;
  const Value rude = Phone(test.backend).SignIn("rude"), login = Phone(test.backend).SignIn("device 1");
  const std::string introduction =
      Device::Introduction(rude["Id"].Integer(), rude["SessionId"].Text(), "word of the game");
  for (const std::string& words : {introduction, std::string()}) {
    CAPTURE(words.empty());
    Flood flood(1, BackwardMessages(test.backend, words));
    const Others others = PlayMeanwhile(test.backend, seconds);
    CHECK(others.slowest < tooLong);
    CHECK(others.answers > 10 * seconds);
    Device device(test.backend, login);
    CHECK(device.Hear(1));
  }
}

TEST_CASE("uploads and new accounts in any number leave the others their turn") {
  TestBackend test;
  const std::string profile = ToJson(FullestProfile());
  std::atomic<int> number = 0;
  {
    Flood uploads(8, [&](int) { Phone(test.backend, "rude").Ask("POST", "api/v1/game/profile/sync", profile); });
    CHECK(PlayMeanwhile(test.backend, seconds).slowest < tooLong);
  }
  Flood accounts(8, [&](int) { Phone(test.backend, "new " + std::to_string(++number)); });
  CHECK(PlayMeanwhile(test.backend, seconds).slowest < tooLong);
}

TEST_CASE("whoever waits for a turn lets those pass who asked before, and nobody else") {
  constexpr int clients = 100;
  Turns turns;
  std::atomic<int> served = 0;
  Flood others(clients, [&](int) {
    const Turns::Turn turn(turns, "a city", 4, SIZE_MAX);
    ++served;
    std::this_thread::sleep_for(std::chrono::microseconds(300));
  });
  std::vector<int> passed(50);
  for (int& count : passed) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    const int before = served;
    const Turns::Turn turn(turns, "a city", 4, SIZE_MAX);
    count = served - before;
  }
  std::ranges::sort(passed);
  CHECK(passed[passed.size() / 2] < clients * 3 / 2);
}

/// Whoever it is asked about waits in the middle of being read.
struct SlowProvider {
  TestLoop loop;
  DataFolder folder;
  std::atomic<int> held = 0;
  std::promise<void> end;
  std::shared_future<void> ended = end.get_future();
  Providers providers{{"held", [this](auto&&...) { return Hold(); }}};
  Backend backend{{Files::Persistent() + "/backend", 0, 0, {"key of the game", "local token"}, providers}};
  SlowProvider() { backend.Start(); }
  bool Hold() {
    ++held;
    ended.wait();
    return false;
  }
};

TEST_CASE_FIXTURE(SlowProvider, "whoever signs in doesn't wait behind registrations that take long to read") {
  const std::string large = R"({"LoginData":{"Provider":"held","CloudPlayerId":"a"},"SetupData":{"NickName":")" +
                            std::string(50'000, 'x') + "\"}}";
  std::vector<std::future<void>> registrations;
  for (int i = 0; i < 10; ++i)
    registrations.push_back(
        std::async(std::launch::async, [&] { Phone(backend).Ask("POST", "api/v1/game/auth/register", large); }));
  CHECK(ComesTrue([&] { return held == 4; }));
  Phone phone(backend);
  phone.SignIn("device 1");
  CHECK(phone.status == 200);
  auto kill = std::async(std::launch::async, [&] { backend.Kill(); });
  CHECK(ComesTrue([&] { return !backend.IsRunning(); }));
  end.set_value();
  kill.wait();
  CHECK(held == 4);  // a backend that ends doesn't ask about those who still wait
}

TEST_CASE_FIXTURE(SlowProvider, "what players send is read as memory allows, and doesn't wait for slow links") {
  const std::string large =
      R"({"Provider":"held","TargetCloudPlayerId":"a","More":")" + std::string(50'000, 'x') + "\"}";
  std::atomic<int> signedIn = 0;
  std::vector<std::future<void>> uploads;
  for (int i = 0; i < 60; ++i)
    uploads.push_back(std::async(std::launch::async, [&, i] {
      Phone phone(backend, "device " + std::to_string(i));
      ++signedIn;
      phone.Ask("POST", "api/v1/game/auth/link-account", large);
    }));
  CHECK(ComesTrue([&] { return signedIn == 60 && held >= 30; }));
  Phone other(backend, "another device");
  other.Ask("POST", "api/v1/game/profile/sync", ToJson(FullestProfile()));
  CHECK(other.status == 200);
  CHECK(held == 30);
  end.set_value();
}

/// Each that waits holds a thread and one of the files that a program may have open. But behind one address are many.
TEST_CASE("few requests of one player wait for their turn, while everybody behind an address may sign in") {
  AllowManyFiles();
  TestBackend test;
  Phone known(test.backend, "device 1");
  known.Get("api/v1/game/leagues/active/self");
  std::promise<void> begun, end;
  auto held = std::async(std::launch::async, [&] {
    test.backend.ActAs(0, [&](Call&) {
      begun.set_value();
      end.get_future().wait();
    });
  });
  begun.get_future().wait();
  std::atomic<int> refused = 0, answered = 0, strangersRefused = 0, strangersAnswered = 0;
  std::vector<std::future<void>> requests;
  for (int i = 0; i < 500; ++i)
    requests.push_back(std::async(std::launch::async, [&, i] {
      Phone phone(test.backend);
      phone.SignIn("stranger " + std::to_string(i));
      ++(phone.status == 200 ? strangersAnswered : strangersRefused);
    }));
  for (int i = 0; i < 150; ++i)
    requests.push_back(std::async(std::launch::async, [&] {
      Phone phone(test.backend);
      phone.accessToken = known.accessToken;
      phone.Get("api/v1/game/leagues/active/self");
      ++(phone.status == 429 ? refused : answered);
    }));
  CHECK(ComesTrue([&] { return refused == 49; }));
  CHECK(strangersRefused == 0);
  end.set_value();
  requests.clear();
  CHECK(answered == 101);
  CHECK(strangersAnswered == 500);
}

TEST_CASE("no request takes much of the time that all share") {
  TestBackend test;
  const double most = FewOrMany(300, 40);  // the long tests run without memory checks
  for (const auto& [request, cost] : CostsOfLargestRequests(test.backend)) {
    CAPTURE(request);
    CHECK(cost < most);
  }
}

TEST_CASE("whoever leaves is gone at once, however much was theirs, and holds up nobody") {
  TestBackend test;
  Phone phone(test.backend);
  const Value login = phone.SignIn("device 1");
  test.backend.ActAs(login["Id"].Integer(), [&](Call& call) {
    call.data.Do(
        "INSERT INTO gears(player, content) WITH RECURSIVE number(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM number "
        "WHERE n < 300000) SELECT ?, hex(zeroblob(150)) FROM number",
        call.player);
    const double began = ThreadMs();
    CHECK(DeleteAccount(call));
    CHECK(ThreadMs() - began < FewOrMany(300, 30));
  });
  CHECK(phone.Profile().IsNull());
  CHECK(phone.SignIn("device 1")["Id"] != login["Id"]);

  CHECK(ComesTrue([&] {
    int64_t left = 0;
    test.backend.ActAs(0, [&](Call& call) { left = *call.data.Number("SELECT count(*) FROM leaving"); });
    return left == 0;
  }));
  test.backend.ActAs(login["Id"].Integer(), [&](Call& call) {
    CHECK(!call.data.Number("SELECT 1 FROM players WHERE id = ?", call.player));
    CHECK(call.data.Number("SELECT count(*) FROM gears") == 0);
  });
}
