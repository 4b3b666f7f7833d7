#pragma once
#include "engine/net/udp.h"
#include "server/routes.h"

namespace Server {

/// Live connections: word from the server reaches a player at once, on every device they are signed in on. Lives on the
/// store's thread.
class Sockets : UdpListener {
public:
  explicit Sockets(std::string keyWord) : keyWord(std::move(keyWord)) {}

  bool Open(const std::string& address, int port) { return host.Listen(port, most, address.c_str()); }
  void Poll(Database& fromData) { data = &fromData, host.Poll(); }

  /// To whom it went; nobody keeps it for those who are away. Player 0 is everybody.
  int Send(int64_t player, std::string_view packet, const Value& payload);
  /// In as many packets as it takes, since a long text would arrive empty; with a name, as that member of a record.
  int SendList(int64_t player, std::string_view packet, const Value& list, const char* name = nullptr);
  int Count() const { return int(players.Size()); }

private:
  static constexpr int most = 4000;
  bool Accepts(UdpPeer& peer, MessageReader introduction) override;
  void OnConnected(UdpPeer& peer) override;
  void OnDisconnected(UdpPeer& peer, DisconnectReason) override { players.Remove(&peer); }

  std::string keyWord;
  Map<UdpPeer*, int64_t> players;
  Database* data = nullptr;
  UdpHost host{*this};
};

}  // namespace Server
