#pragma once
#include "engine/net/udp.h"
#include "game/core/singleton.h"

namespace Qov {

ENUM(SocketConnectionStatus, Initializing, Connecting, Connected, LostConnected, Disconnected)

/// The live connection to the backend, through which it tells a signed-in player what happens there. A lost one is made
/// again; a refused one is not.
class NetClient : public FastSingleton<NetClient>, UdpListener {
public:
  /// Ends the connection before it, if there is one.
  void Connect(std::string toHost, int toPort, int64_t player);
  void DisconnectFromClient();
  /// Dropped while there is no connection.
  void SendMessage2Server(const std::string& packetId, const std::string& payload);
  SocketConnectionStatus Status() const { return status; }

  void OnStart() override;
  void OnFrame() override;
  void OnQuit() override { DisconnectFromClient(); }

private:
  std::string ConnectionData() const;
  void OnConnected(UdpPeer& peer) override;
  void OnDisconnected(UdpPeer& peer, DisconnectReason reason) override;
  void OnMessage(UdpPeer& peer, MessageReader message) override;
  void OnPlayerConnected(const std::string& payload) const;

  UdpHost client{*this};
  UdpPeer* server = nullptr;  // since the latest `Connect`
  SocketConnectionStatus status = SocketConnectionStatus::Initializing;
  std::string host;
  int port = -1;  // never connected
  int64_t playerId = -1;
  float timeToPing = 2;  // seconds
  float cooldownToPing = 0, cooldownReconnect = 0;
  FIELDS(NetClient, timeToPing)
};

}  // namespace Qov
