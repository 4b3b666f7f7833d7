/*
 * Connects UDP hosts over the local machine and compares what each listener was told, written down
 * as a story. Nothing happens between the hosts unless both are polled, which PollUntil does until
 * one story is as expected. BadNetwork stands between client and server, drops some packets and
 * delays others, so that order and completeness have to be restored. Other tests move the
 * library's clock or use a socket that gives no answer. The last one reads cut messages without a
 * network.
 */
#include "engine/net/udp.h"

#include <doctest/doctest.h>
#include <enet/enet.h>

#include <random>
#include <thread>

using namespace Engine;

/// Writes down what it is told, and answers "ping" with "pong".
struct Side : UdpListener {
  std::string story;
  // Holds a reference to this very object. Declared after the story, so it is destroyed first and
  // the story is still there if the host reports anything then.
  UdpHost host{*this};
  // Reads in the order in which the tests write: first the text, then the number.
  bool Accepts(UdpPeer&, MessageReader reader) override { return reader.GetText() == "key" && reader.GetInt64() == -7; }
  void OnConnected(UdpPeer&) override { story += "connected "; }
  void OnDisconnected(UdpPeer&, DisconnectReason reason) override {
    // The tests below meet 0 when the other side leaves, 1 when one leaves before an answer, 2
    // after silence, 3 when the key is refused and 5 when the name is not found.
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
  // Only the story of a has to match, and exactly: one that has run past the expected text fails
  // after all rounds, which take at least 30 seconds.
  for (int i = 0; i < 30'000 && a.story != story; ++i) {  // asking for a name may take long without a network
    a.host.Poll(), b.host.Poll();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  REQUIRE(a.story == story);
}

TEST_CASE("messages arrive in order between those who know the key") {
  Side server, client;
  // Port 0 lets the system choose, and Port() then tells which one it was.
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
  // Names that end in .invalid are reserved and do not resolve.
  client.host.Connect("no-such-host.invalid", 9, "");
  PollUntil(client, server, "ended 5 ");
}

/// Between two sides, on a network that loses packets and overtakes itself.
class BadNetwork {
public:
  // The client talks to near, and its packets leave from far toward the server, whose answers come
  // back the same way. There is the server's address.
  explicit BadNetwork(int port) : there{ENET_HOST_ANY, uint16_t(port)} {
    enet_address_set_host_ip(&there, "127.0.0.1");
    for (ENetSocket* socket : {&near, &far}) {
      *socket = enet_socket_create(ENET_SOCKET_TYPE_DATAGRAM);
      ENetAddress any{there.host, 0};
      REQUIRE(enet_socket_bind(*socket, &any) == 0);
      // Lets the loop in Carry end when no packet is waiting, instead of blocking the test.
      enet_socket_set_option(*socket, ENET_SOCKOPT_NONBLOCK, 1);
    }
  }
  ~BadNetwork() { enet_socket_destroy(near), enet_socket_destroy(far); }
  int Port() const {
    ENetAddress own{};
    enet_socket_get_address(near, &own);
    return own.port;
  }
  void Carry() {
    // Goes first because receiving fills in here, the address of the client, to which the second
    // call sends the answers. The sender of those is the server and already known.
    Carry(near, here, far, there, onTheWay[0]);
    ENetAddress sender{};
    Carry(far, sender, near, here, onTheWay[1]);
  }

private:
  void Carry(ENetSocket from, ENetAddress& sender, ENetSocket to, const ENetAddress& receiver,
             std::vector<std::string>& packets) {
    char bytes[ENET_PROTOCOL_MAXIMUM_MTU];
    ENetBuffer buffer{bytes, sizeof(bytes)};
    for (int size; (size = enet_socket_receive(from, &sender, &buffer, 1)) > 0;)
      if (random() % 20) packets.emplace_back(bytes, size_t(size));
    // Each waiting packet stays for another round with even odds, so about half leave at once and
    // a quarter one round later. One that could not be sent stays as well.
    std::erase_if(packets, [&](std::string& packet) {
      if (random() % 2) return false;  // others overtake it
      ENetBuffer whole{packet.data(), packet.size()};
      return enet_socket_send(to, &receiver, &whole, 1) > 0;
    });
  }

  ENetAddress there, here{};
  ENetSocket near, far;
  std::vector<std::string> onTheWay[2];
  // A fixed seed repeats the same sequence of numbers in each run, though the timing still decides
  // which packets they meet.
  std::mt19937 random{1};
};

TEST_CASE("messages of any length arrive in order over a network that loses and mixes them") {
  struct Counting : Side {
    int heard = 0, wrong = 0;
    void OnMessage(UdpPeer&, MessageReader reader) override {
      // Message n carries the number n and n * 100 characters, so one that is lost, doubled,
      // swapped or shortened is counted as wrong.
      wrong += reader.GetInt64() != heard || reader.GetText().size() != size_t(heard) * 100;
      ++heard;
    }
  };
  Counting server, client;
  REQUIRE(server.host.Listen(0));
  BadNetwork network(server.host.Port());
  MessageWriter data;
  data.PutText("key");
  data.PutInt64(-7);
  UdpPeer& peer = client.host.Connect("127.0.0.1", network.Port(), data.Bytes());
  constexpr int count = 60;  // the longest need five packets
  int said = 0;
  for (int i = 0; i < 60'000 && server.heard < count; ++i) {
    network.Carry();
    client.host.Poll(), server.host.Poll();
    // Waits for the connection and then sends all sixty in one go, so that many are on the way at
    // once. As said keeps its value, this happens only once.
    for (; client.story == "connected " && said < count; ++said) {
      MessageWriter message;
      message.PutInt64(said);
      message.PutText(std::string(size_t(said) * 100, 'x'));
      client.host.Send(peer, message);
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  CHECK(server.heard == count);
  CHECK(server.wrong == 0);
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
    // Only the client is polled, so the server says nothing. The clock advances by 50 milliseconds
    // each round, and twenty seconds pass in 400 rounds without waiting.
    enet_time_set(start + (silence += 50));
    client.host.Poll();
  }
  CHECK(client.story == "connected ended 2 ");
  CHECK(silence > 19'000);
  CHECK(silence < 21'000);
}

TEST_CASE("one that is left before anybody has answered is over, and the next has its place alone") {
  Side client, server;
  // A bare socket that takes packets but does not answer, so the connection stays half made.
  const ENetSocket deaf = enet_socket_create(ENET_SOCKET_TYPE_DATAGRAM);
  ENetAddress address{};
  REQUIRE(enet_address_set_host_ip(&address, "127.0.0.1") == 0);
  REQUIRE(enet_socket_bind(deaf, &address) == 0);
  REQUIRE(enet_socket_get_address(deaf, &address) == 0);
  client.host.Connect("127.0.0.1", address.port, "");
  for (enet_uint32 heard = 0; !heard;) {
    client.host.Poll();
    // Tells enet_socket_wait what to wait for and is overwritten with what happened, or 0 after a
    // millisecond without a packet. So it has to be set anew each round.
    heard = ENET_SOCKET_WAIT_RECEIVE;
    REQUIRE(enet_socket_wait(deaf, &heard, 1) == 0);
  }
  enet_socket_destroy(deaf);
  client.host.DisconnectAll();
  PollUntil(client, server, "ended 1 ");
}

/// Where memory is checked, nothing of it may be left.
TEST_CASE("what is said to one that is just leaving goes nowhere") {
  struct Crier : Side {
    // Keeps peers after they have left, so the answer to a message also goes to the one that is
    // leaving.
    std::vector<UdpPeer*> all;
    void OnConnected(UdpPeer& peer) override { all.push_back(&peer); }
    void OnMessage(UdpPeer& peer, MessageReader reader) override {
      Side::OnMessage(peer, reader);
      for (UdpPeer* one : all) host.Send(*one, MessageWriter());
    }
  } server;
  Side leaving, staying;
  REQUIRE(server.host.Listen(0));
  MessageWriter data, news;
  data.PutText("key");
  data.PutInt64(-7);
  news.PutText("news");
  leaving.host.Connect("127.0.0.1", server.host.Port(), data.Bytes());
  PollUntil(leaving, server, "connected ");
  UdpPeer& peer = staying.host.Connect("127.0.0.1", server.host.Port(), data.Bytes());
  PollUntil(staying, server, "connected ");
  // The order is the point: the news and then the farewell are both waiting when the server polls
  // once. It handles the news first and calls out to a peer whose farewell has already arrived.
  staying.host.Send(peer, news), staying.host.Poll();
  leaving.host.DisconnectAll(), leaving.host.Poll();
  server.host.Poll();
  // There is no "connected" here, because OnConnected is overridden without writing to the story.
  CHECK(server.story == "news ended 0 ");
}

TEST_CASE("a cut message reads as empty and says so") {
  MessageWriter writer;
  writer.PutText("Đảo");
  writer.PutText(std::string(70'000, 'x'));
  writer.PutInt64(INT64_MIN);
  std::string bytes = writer.Bytes();
  // The length is stored as bytes, not letters, plus one: 2 + 3 + 1 = 6 bytes give 7.
  CHECK(uint8_t(bytes[0]) == std::string("Đảo").size() + 1);
  MessageReader reader(bytes);
  CHECK(reader.GetText() == "Đảo");
  // A text of 70,000 bytes is too long and is written as an empty one. That is no failure, and the
  // number behind it is still read correctly.
  CHECK(reader.GetText() == "");
  CHECK(reader.GetInt64() == INT64_MIN);
  CHECK(!reader.HasFailed());
  for (size_t cut = 0; cut < bytes.size(); ++cut) {
    MessageReader damaged(std::string_view(bytes).substr(0, cut));
    // All three are read even after one has failed, which must neither throw nor clear the
    // failure.
    damaged.GetText(), damaged.GetText(), damaged.GetInt64();
    CHECK(damaged.HasFailed());
  }
}
