#include "tests/server/floods.h"

#include <enet/enet.h>

#include <ctime>

#include "game/data/balance.h"
#include "server/net/bounds.h"
#include "tests/data/profile/big_profile.h"
#include "tests/server/device.h"

namespace Server {

using Clock = std::chrono::steady_clock;

Flood::Flood(int clients, std::function<void(int client)> once) {
  for (int client = 0; client < clients; ++client)
    threads.emplace_back([this, client, once] {
      while (!isOver) once(client);
    });
}

Flood::~Flood() {
  isOver = true;
  for (std::thread& thread : threads) thread.join();
}

namespace {

/// A live connection that says whatever it likes.
class RudeLine {
public:
  RudeLine(const Backend& backend, const std::string& introduction) {
    host->checksum = enet_crc32;
    ENetAddress address{0, uint16_t(backend.SocketPort())};
    enet_address_set_host_ip(&address, "127.0.0.1");
    constexpr uint32_t protocol = 0x564E4831;
    peer = enet_host_connect(host, &address, 1, protocol);
    isOpen = Await(ENET_EVENT_TYPE_CONNECT);
    if (isOpen && !introduction.empty()) {
      enet_peer_send(peer, 0, enet_packet_create(introduction.data(), introduction.size(), ENET_PACKET_FLAG_RELIABLE));
      isOpen = Await(ENET_EVENT_TYPE_RECEIVE);
    }
  }
  ~RudeLine() { enet_host_destroy(host); }

  bool IsOpen() {
    ENetEvent event;
    while (isOpen && enet_host_service(host, &event, 0) > 0) {
      Forget(event);
      isOpen = event.type != ENET_EVENT_TYPE_DISCONNECT;
    }
    return isOpen;
  }
  /// As many empty messages as fit into one packet, each numbered before the one in front of it.
  void SendBackwards(uint16_t& number) {
    std::string packet;
    auto put = [&](auto value) { packet.append(reinterpret_cast<const char*>(&value), sizeof(value)); };
    put(htons(uint16_t(peer->outgoingPeerID | peer->outgoingSessionID << ENET_PROTOCOL_HEADER_SESSION_SHIFT)));
    put(uint32_t(peer->connectID));
    while (packet.size() + sizeof(ENetProtocolSendReliable) <= packetSize)
      put(ENetProtocolSendReliable{{ENET_PROTOCOL_COMMAND_SEND_RELIABLE, 0, htons(number--)}, 0});
    ENetBuffer buffer{packet.data(), packet.size()};
    const uint32_t checksum = enet_crc32(&buffer, 1);
    std::memcpy(&packet[sizeof(uint16_t)], &checksum, sizeof(checksum));
    enet_socket_send(host->socket, &peer->address, &buffer, 1);
  }

  static constexpr size_t packetSize = ENET_HOST_DEFAULT_MTU;

private:
  bool Await(ENetEventType type) {
    ENetEvent event;
    while (enet_host_service(host, &event, 5000) > 0) {
      Forget(event);
      if (event.type == type) return true;
    }
    return false;
  }
  static void Forget(const ENetEvent& event) {
    if (event.type == ENET_EVENT_TYPE_RECEIVE) enet_packet_destroy(event.packet);
  }

  ENetHost* host = enet_host_create(nullptr, 1, 1, 0, 0);
  ENetPeer* peer = nullptr;
  bool isOpen = false;
};

}  // namespace

std::function<void(int)> BackwardMessages(const Backend& backend, std::string introduction, int bytesPerSecond) {
  return [&backend, introduction, bytesPerSecond](int) {
    constexpr uint16_t most = 28'000;                  // that can wait for their turn
    constexpr auto longest = std::chrono::seconds(4);  // strangers are sent away after five
    RudeLine line(backend, introduction);
    const auto began = Clock::now();
    uint16_t number = most;
    for (size_t sent = 0; line.IsOpen() && Clock::now() < began + longest; sent += line.packetSize) {
      line.SendBackwards(number);
      if (number < 1000) number = most;
      std::this_thread::sleep_until(began + std::chrono::duration<double>(double(sent) / bytesPerSecond));
    }
  };
}

Others PlayMeanwhile(const Backend& backend, double seconds) {
  Phone phone(backend, "witness");
  Others others;
  for (const auto end = Clock::now() + std::chrono::duration<double>(seconds); Clock::now() < end; ++others.answers) {
    const auto asked = Clock::now();
    if (others.answers % 2)
      phone.Post("api/v1/game/profile/sync/partial/adventure-logs", Value::Table{{"AdventureMedal", others.answers}});
    else
      phone.Get("api/v1/game/leagues/active/self");
    if (phone.status != 200) throw std::runtime_error("a player got " + std::to_string(phone.status));
    others.slowest = std::max(others.slowest, std::chrono::duration<double, std::milli>(Clock::now() - asked).count());
  }
  return others;
}

VnUserProfile FullestProfile() {
  VnUserProfile profile = BigProfile();
  while (profile.gears.size() < mostEntries - 1000) profile.gears.emplace_back(profile.gears.back()).id++;
  for (int i = 0; i < 1500; ++i) {
    if (i % 2) profile.currencies.push_back({{}, CountFromBackend(i + 1), i});  // each comes with an amount
    profile.chests.push_back({{}, 1000 + i, i});
    profile.gachaBoxes.push_back({{}, 1000 + i, i});
    profile.relics.push_back({{}, 1000 + i, i});
  }
  for (int i = 0; i < 900; ++i) {
    profile.claimedAdventureProgressionLevels.push_back(i);
    profile.purchaseProfile.purchasedPackIds.push_back(i);
    profile.carnivalQuest.listPlayerQuestItem.push_back({1000 + i, true});
  }
  for (int i = 0; i < 600; ++i) {
    profile.dailyRewardProfile.listPlayerQuestItem.push_back({1000 + i, i, i, true, 1});
    profile.traningHeroes.push_back({{}, 1000 + i});
  }
  return profile;
}

double ThreadMs() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

/// So many records that have changed.
static std::string ChangeOf(const char* list, const char* id, int count) {
  Value::List records;
  for (int i = 0; i < count; ++i) records.push_back(Value::Table{{id, i}});
  return WriteJson(Value::Table{{list, Value::Table{{"UpdateValues", std::move(records)}}}});
}

std::vector<std::pair<std::string, double>> CostsOfLargestRequests(Backend& backend) {
  const Value login = Phone(backend).SignIn("device 1");
  Value::Table datas;
  for (int i = 0; i < 9000; ++i) datas.emplace_back("key" + std::to_string(i), std::string(90, 'x'));
  const std::tuple<const char*, const char*, std::string> requests[] = {
      {"POST", "/api/v1/game/profile/sync", ToJson(FullestProfile())},
      {"GET", "/api/v2/game/profile/all", ""},
      {"POST", "/api/v2/game/profile/sync/partial/heroes", ChangeOf("Gears", "Id", 900)},
      {"POST", "/api/v2/game/profile/sync/partial/assets", ChangeOf("Currencies", "CurrencyId", 300)},
      {"POST", "/api/v1/game/profile/sync/partial/data", WriteJson(Value::Table{{"Datas", datas}})},
      {"POST", "/api/v1/shop/gear", WriteJson(Value::Table{{"GearIds", Value::List(1000, 11)}})},
  };
  std::vector<std::pair<std::string, double>> costs;
  int number = 0;
  for (const auto& [method, path, body] : requests) {
    std::string part;
    const Work work = FindRoute(method, path, part)->read(body, {});
    double& shortest = costs.emplace_back(path, 1e9).second;
    for (int i = 0; i < 6; ++i)
      backend.ActAs(login["Id"].Integer(), [&](Call& call) {
        call.id = login["SessionId"].Text() + "/" + std::to_string(++number);
        const double began = ThreadMs();
        work(call);
        if (i > 0) shortest = std::min(shortest, ThreadMs() - began);  // once all of it is there
      });
  }
  return costs;
}

}  // namespace Server
