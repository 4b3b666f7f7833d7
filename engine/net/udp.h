/// Reliable, ordered messages over UDP: a host that accepts others, connects to others, or both. Everything is told by
/// `Poll`, which its owner calls once a frame. For one thread at a time, but for `Wait`.
#pragma once
#include "engine/net/message.h"

namespace Engine {

class UdpPeer;  // one connection; good until its OnDisconnected has ended

enum class DisconnectReason {
  Closed,           // by the other side
  ClosedHere,       // by this side
  Timeout,          // nothing heard for too long, or nobody there
  Rejected,         // the other side did not want this connection data
  InvalidProtocol,  // the other side speaks something else
  UnknownHost,
};

class UdpListener {
public:
  virtual ~UdpListener() = default;
  /// Somebody wants in: what it sent along decides.
  virtual bool Accepts(UdpPeer&, MessageReader) { return false; }
  virtual void OnConnected(UdpPeer&) {}
  virtual void OnDisconnected(UdpPeer&, DisconnectReason) {}
  virtual void OnMessage(UdpPeer&, MessageReader) {}
};

class UdpHost {
public:
  explicit UdpHost(UdpListener& listener);
  ~UdpHost();
  UdpHost(const UdpHost&) = delete;

  int timeout = 20'000;  // milliseconds; for connections made afterwards

  /// Port 0 takes a free one. With an address, only whoever reaches this machine by it is heard.
  bool Listen(int port, int mostPeers = 1024, const char* address = nullptr);
  int Port() const;
  UdpPeer& Connect(const std::string& host, int port, std::string_view connectionData);
  void Send(UdpPeer& peer, const MessageWriter& message);
  void Disconnect(UdpPeer& peer);
  void DisconnectAll();
  void Poll();
  /// Until there is something to hear, or so long; for an owner that listens and has no frames.
  void Wait(int milliseconds);

private:
  struct Implementation;
  std::unique_ptr<Implementation> implementation;
};

}  // namespace Engine
