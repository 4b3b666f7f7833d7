#include "engine/net/udp.h"

#include <doctest/doctest.h>
#include <enet/enet.h>

#include <thread>

using namespace Engine;

/// Writes down what it is told, and answers "ping" with "pong".
struct Side : UdpListener {
  std::string story;
  UdpHost host{*this};
  bool Accepts(UdpPeer&, MessageReader reader) override { return reader.GetText() == "key" && reader.GetInt64() == -7; }
  void OnConnected(UdpPeer&) override { story += "connected "; }
  void OnDisconnected(UdpPeer&, DisconnectReason reason) override {
    story += "ended " + std::to_string(int(reason)) + " ";
  }
  void OnMessage(UdpPeer& peer, MessageReader reader) override {
    std::string text = reader.GetText();
    story += text + " ";
    MessageWriter answer;
    answer.PutText("pong");
    if (text == "ping") host.Send(peer, answer);
  }
};

static void PollUntil(Side& a, Side& b, const std::string& story) {
  for (int i = 0; i < 30'000 && a.story != story; ++i) {  // asking for a name may take long without a network
    a.host.Poll(), b.host.Poll();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  REQUIRE(a.story == story);
}

TEST_CASE("messages arrive in order between those who know the key") {
  Side server, client;
  REQUIRE(server.host.Listen(0));
  MessageWriter data, ping;
  data.PutText("key");
  data.PutInt64(-7);
  ping.PutText("ping");
  UdpPeer& peer = client.host.Connect("127.0.0.1", server.host.Port(), data.Bytes());
  PollUntil(client, server, "connected ");
  client.host.Send(peer, ping);
  client.host.Send(peer, ping);
  PollUntil(client, server, "connected pong pong ");
  server.host.DisconnectAll();
  PollUntil(client, server, "connected pong pong ended 0 ");

  client.story = "";
  client.host.Connect("127.0.0.1", server.host.Port(), "wrong");
  PollUntil(client, server, "ended 3 ");
  client.story = "";
  client.host.Connect("no-such-host.invalid", 9, "");
  PollUntil(client, server, "ended 5 ");
}

TEST_CASE("a server that falls silent is given up after twenty seconds") {
  Side server, client;
  REQUIRE(server.host.Listen(0));
  MessageWriter data;
  data.PutText("key");
  data.PutInt64(-7);
  client.host.Connect("127.0.0.1", server.host.Port(), data.Bytes());
  PollUntil(client, server, "connected ");
  const uint32_t start = enet_time_get();
  uint32_t silence = 0;  // milliseconds, on the library's clock, which this test moves
  while (client.story == "connected " && silence < 60'000) {
    enet_time_set(start + (silence += 50));
    client.host.Poll();
  }
  CHECK(client.story == "connected ended 2 ");
  CHECK(silence > 19'000);
  CHECK(silence < 21'000);
}

TEST_CASE("one that is left before anybody has answered is over, and the next has its place alone") {
  Side client, server;
  const ENetSocket deaf = enet_socket_create(ENET_SOCKET_TYPE_DATAGRAM);
  ENetAddress address{};
  REQUIRE(enet_address_set_host_ip(&address, "127.0.0.1") == 0);
  REQUIRE(enet_socket_bind(deaf, &address) == 0);
  REQUIRE(enet_socket_get_address(deaf, &address) == 0);
  client.host.Connect("127.0.0.1", address.port, "");
  for (enet_uint32 heard = 0; !heard;) {
    client.host.Poll();
    heard = ENET_SOCKET_WAIT_RECEIVE;
    REQUIRE(enet_socket_wait(deaf, &heard, 1) == 0);
  }
  enet_socket_destroy(deaf);
  client.host.DisconnectAll();
  PollUntil(client, server, "ended 1 ");
}

TEST_CASE("a cut message reads as empty and says so") {
  MessageWriter writer;
  writer.PutText("Đảo");
  writer.PutText(std::string(70'000, 'x'));
  writer.PutInt64(INT64_MIN);
  std::string bytes = writer.Bytes();
  CHECK(uint8_t(bytes[0]) == std::string("Đảo").size() + 1);
  MessageReader reader(bytes);
  CHECK(reader.GetText() == "Đảo");
  CHECK(reader.GetText() == "");
  CHECK(reader.GetInt64() == INT64_MIN);
  CHECK(!reader.HasFailed());
  for (size_t cut = 0; cut < bytes.size(); ++cut) {
    MessageReader damaged(std::string_view(bytes).substr(0, cut));
    damaged.GetText(), damaged.GetText(), damaged.GetInt64();
    CHECK(damaged.HasFailed());
  }
}
