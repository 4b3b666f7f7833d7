#include <unistd.h>

#include "engine/files/files.h"
#include "server/net/handlers.h"
#include "tests/bench/bench.h"
#include "tests/server/device.h"
#include "tests/server/earlier_store.h"
#include "tests/server/floods.h"

using namespace Server;

namespace {

constexpr int players = 256, seconds = 5, sockets = 1000;

/// On the disk of this machine, where flushing takes its time.
struct BusyBackend {
  std::string folder = "/var/tmp/server_bench_" + std::to_string(getpid());
  Backend backend{{folder, 0, 0, {"key of the game", "local token", "word of the game"}}};
  BusyBackend() { backend.Start(); }
  ~BusyBackend() {
    backend.Kill();
    Files::Delete(folder);
  }
};

/// What a phone sends in the middle of a game: some currency, a hero that grew, progress.
constexpr const char* syncs[][2] = {
    {"api/v2/game/profile/sync/partial/assets",
     R"({"Currencies":{"UpdateValues":[{"CurrencyId":1,"Amount":%}]},"ThemeIds":[1]})"},
    {"api/v2/game/profile/sync/partial/heroes",
     R"({"Heroes":{"UpdateValues":[{"HeroId":1,"Level":%,"Star":1}]},"Team":{"Slot1HeroId":1}})"},
    {"api/v1/game/profile/sync/partial/rpg", R"({"RpgLevel":%,"RpgDatas":{"rpg_player_data":"{\"Level\":%}"}})"},
    {"api/v1/game/profile/sync/partial/data", R"({"Datas":{"TouchedRpgLevel":"%"}})"},
};

}  // namespace

/// Profile syncs that were answered, and would have survived a power cut by then.
BENCH(syncs_per_s) {
  BusyBackend busy;
  std::atomic<int> signedIn = 0, answered = 0;
  std::atomic<bool> isOver = false;
  std::vector<std::thread> phones;
  for (int i = 0; i < players; ++i)
    phones.emplace_back([&, i] {
      Phone phone(busy.backend);
      const std::string session = phone.SignIn("device " + std::to_string(i))["SessionId"].Text();
      ++signedIn;
      for (int number = 1; !isOver; ++number) {
        phone.requestId = session + "/" + std::to_string(number);
        const auto& [route, body] = syncs[number % std::size(syncs)];
        std::string text = body;
        for (size_t hole; (hole = text.find('%')) != text.npos;) text.replace(hole, 1, std::to_string(number));
        phone.Post(route, ParseJson(text));
        answered += phone.status == 200;
      }
    });
  while (signedIn < players) std::this_thread::yield();
  std::this_thread::sleep_for(std::chrono::seconds(1));
  const int before = answered;
  std::this_thread::sleep_for(std::chrono::seconds(seconds));
  const int after = answered;
  isOver = true;
  for (std::thread& phone : phones) phone.join();
  return double(after - before) / seconds;
}

/// The slowest request of somebody who plays while another does what they can to the backend.
BENCH(others_wait_ms) {
  BusyBackend busy;
  Phone phone(busy.backend);
  const Value rude = phone.SignIn("rude");
  const std::string profile = ToJson(FullestProfile()),
                    introduction =
                        Device::Introduction(rude["Id"].Integer(), rude["SessionId"].Text(), "word of the game");
  std::atomic<int> number = 0;
  const std::pair<int, std::function<void(int)>> floods[] = {
      {1, BackwardMessages(busy.backend, introduction)},
      {1, BackwardMessages(busy.backend)},
      {8, [&](int) { Phone(busy.backend, "rude").Ask("POST", "api/v1/game/profile/sync", profile); }},
      {8, [&](int) { Phone(busy.backend, "new " + std::to_string(++number)); }},
      {1, [&](int) { Phone(busy.backend, "rude").Post("api/v1/game/profile/delete"); }},
  };
  double slowest = 0;
  for (const auto& [clients, once] : floods) {
    Flood flood(clients, once);
    slowest = std::max(slowest, PlayMeanwhile(busy.backend, seconds).slowest);
  }
  return slowest;
}

/// What the heaviest request takes of the thread that all share, however busy the machine is.
BENCH(heaviest_request_ms) {
  BusyBackend busy;
  double most = 0;
  for (const auto& [request, cost] : CostsOfLargestRequests(busy.backend)) most = std::max(most, cost);
  return most;
}

/// How many of a thousand players are connected at once.
BENCH(sockets_at_once) {
  BusyBackend busy;
  Phone phone(busy.backend);
  std::vector<Value> logins;
  for (int i = 0; i < sockets; ++i) logins.push_back(phone.SignIn("device " + std::to_string(i)));
  std::vector<std::unique_ptr<Device>> devices;
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  while (busy.backend.CountSockets() < sockets && std::chrono::steady_clock::now() < end) {
    for (int i = 0; i < 50 && devices.size() < sockets; ++i)
      devices.push_back(std::make_unique<Device>(busy.backend, logins[devices.size()]));
    for (auto& device : devices) device->Poll();
  }
  return busy.backend.CountSockets();
}

BENCH(backend_start_ms) {
  BusyBackend busy;
  return Bench::MedianMs(5, [&] {
    Backend another{{busy.folder, 0, 0, {}}};
    another.Start();
  });
}

/// A phone's whole profile at a sign-in, with the boards of the league.
static double SignedInMs(const Backend& backend) {
  Phone phone(backend, "device 1");
  return Bench::MedianMs(200, [&] { phone.Get("api/v2/game/profile/all"); });
}

BENCH(signed_in_to_new_store_ms) {
  BusyBackend busy;
  return SignedInMs(busy.backend);
}

/// Under twice the last one: right after the start with a store that has kept 200,000 raids.
BENCH(signed_in_after_raids_ms) {
  BusyBackend busy;
  Phone(busy.backend, "device 1");
  busy.backend.ActAs(0, [](Call& call) {
    call.data.Run(R"(INSERT INTO raids(id, attacker, defender, status, report, answer)
      WITH RECURSIVE number(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM number WHERE n < 200000),
        all_players(least, count) AS (SELECT min(id), count(*) FROM players)
      SELECT 'old ' || n, least + n % count, least + n / 7 % count, 1 + n % 2, hex(zeroblob(350)), hex(zeroblob(100))
      FROM number, all_players)");
  });
  busy.backend.Kill();
  MakeEarlier(busy.folder);
  busy.backend.Start();
  return SignedInMs(busy.backend);
}

/// The first sign-in after the end of a season in which 100,000 took part.
BENCH(season_end_100k_ms) {
  BusyBackend busy;
  Phone phone(busy.backend, "device 1");
  busy.backend.ActAs(0, [](Call& call) {
    call.data.Run(R"(INSERT INTO players(local_id, stars, league_rank, season)
      WITH RECURSIVE number(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM number WHERE n < 100000)
      SELECT 'bench ' || n, 50 + n % 900, n % 17, (SELECT max(season) FROM players) FROM number)");
  });
  busy.backend.PassTime(TimeSpan::FromDays(28));
  const auto begin = std::chrono::steady_clock::now();
  phone.SignIn("device 1");
  phone.Get("api/v2/game/profile/all");
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}

/// An opponent among 100,000 bases, with what the raider gets to see.
BENCH(match_100k_ms) {
  BusyBackend busy;
  double found = 0;
  busy.backend.ActAs(0, [&](Call& call) {
    call.data.Run(R"(
      INSERT INTO players(local_id, league_rank, base_power, is_judged, attack_power)
        WITH RECURSIVE number(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM number WHERE n < 100000)
        SELECT 'bench ' || n, abs(random()) % 29, abs(random()) % 60000, 1, abs(random()) % 60000 FROM number;
      INSERT INTO profiles(player, member, content)
        SELECT id, member, content FROM players, profiles
        WHERE local_id LIKE 'bench %' AND member IN ('Buildings', 'ModuleDatas', 'BridgePositions', 'CastleLevel')
          AND player = (SELECT min(id) FROM players WHERE is_islander = 1))");
    call.player = *call.data.Number("SELECT id FROM players WHERE local_id = 'bench 50000'");
    found = Bench::MedianMs(200, [&] { StartPvp(call); }, [&] { ++call.player; });
  });
  return found;
}
