#pragma once
#include <mutex>
#include <thread>

#include "engine/net/udp.h"
#include "server/net/routes.h"

namespace Server {

/// Live connections: word from the server reaches a player at once, on every device they are signed in on. They have a
/// thread of their own, so that whoever says too much there holds up no request.
class Sockets : UdpListener {
public:
  explicit Sockets(std::string keyWord) : keyWord(std::move(keyWord)) {}
  ~Sockets();

  /// Whoever calls waits until it begins.
  bool Open(const std::string& address, int port) { return host.Listen(port, most, address.c_str()); }
  /// Asks the store in this file who somebody is.
  void Begin(const std::string& store);

  // From any thread.
  /// To whom it went; nobody keeps it for those who are away. Player 0 is everybody.
  int Send(int64_t player, std::string_view packet, const Value& payload);
  /// In as many packets as it takes, since a long text would arrive empty; with a name, as that member of a record.
  int SendList(int64_t player, std::string_view packet, const Value& list, const char* name = nullptr);
  int Count();

private:
  struct Owner {
    int64_t player = 0;
    std::string session;
  };
  static constexpr int most = 4000;
  void Run();
  std::unique_lock<std::mutex> Hold();
  int Tell(int64_t player, std::string_view packet, const Value& payload);
  bool Accepts(UdpPeer& peer, MessageReader introduction) override;
  void OnConnected(UdpPeer& peer) override;
  void OnDisconnected(UdpPeer& peer, DisconnectReason) override { owners.Remove(&peer); }

  std::string keyWord;
  std::optional<Database> sessions;  // only to read
  std::mutex lock;                   // for what follows
  Map<UdpPeer*, Owner> owners;
  UdpHost host{*this};

  std::atomic<int> callers = 0;
  std::atomic<bool> isOver = false;
  std::thread thread;
};

}  // namespace Server
