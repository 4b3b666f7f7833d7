/*
 * Carries reliable messages over UDP with ENet, for the side that listens and the side that
 * connects. An outgoing peer goes from Resolving through Connecting to Asking, where it sends its
 * connection data; an incoming one begins at Asking and is accepted or rejected by the listener.
 * Poll drives this and is where the listener gets called, so nothing happens without regular
 * polls. `peers` owns each UdpPeer; it and its ENetPeer point at each other until End or Leave
 * cuts the tie.
 */
#include "engine/net/udp.h"

#include <enet/enet.h>

#include <future>
#include <thread>

#include "engine/base/log.h"

namespace Engine {

constexpr uint32_t protocol = 0x564E4831;           // both sides name it when they connect
constexpr auto patience = std::chrono::seconds(5);  // with whoever connects and then says nothing
// A text has at most 65,534 bytes and 2 for its length, and twice 65,536 is 131,072.
constexpr size_t largestMessage = size_t(1) << 17;  // two texts
// What is left over waits for the next poll, so a flood cannot hold the caller here.
constexpr int mostAtOnce = 1000;                    // events of one poll
constexpr int mostAhead = 256;                      // messages that may wait for the one before them
// These numbers travel to the other side when a connection ends, so both sides must agree on their
// order.
enum Code : uint32_t { CodeLost, CodeClosed, CodeRejected, CodeInvalidProtocol };

class UdpPeer {
public:
  enum State { Resolving, Connecting, Asking, Connected, Leaving };
  ENetPeer* enet = nullptr;
  State state = Resolving;
  bool isIncoming = false;
  std::string connectionData;
  std::future<std::optional<ENetAddress>> address;
  std::chrono::steady_clock::time_point since = std::chrono::steady_clock::now();
};

/// Zeros beyond the end.
template <class T>
static T Look(std::string_view bytes) {
  T record;
  std::memset(&record, 0, sizeof(T));
  // Copied, because a record inside a datagram need not be aligned, and cut to what is there.
  std::memcpy(&record, bytes.data(), std::min(bytes.size(), sizeof(T)));
  return record;
}

/// Whether a datagram has only what its sender may say now. The library keeps messages that are ahead of their turn in
/// a list, and searches that for each further one: anybody who connects to us could keep it busy. So none is taken that
/// is far ahead; whoever has lost one on the way sends all of them again.
static bool IsInTurn(const ENetHost& host) {
  std::string_view rest(reinterpret_cast<const char*>(host.receivedData), host.receivedDataLength);
  if (rest.size() > host.mtu + sizeof(enet_uint32)) return false;  // the checksum counts extra
  const uint16_t start = ntohs(Look<uint16_t>(rest));
  const size_t number = start & ENET_PROTOCOL_MAXIMUM_PEER_ID;
  if (number >= host.peerCount || !host.peers[number].channels) return true;  // somebody who connects
  const auto* peer = static_cast<const UdpPeer*>(host.peers[number].data);
  // Only those who came to us are checked, not those we chose to connect to.
  if (peer && !peer->isIncoming) return true;

  const bool hasTime = start & ENET_PROTOCOL_HEADER_FLAG_SENT_TIME;
  // The header is 2 bytes, 2 more with a time, and 4 for the checksum: 6 or 8.
  size_t size = sizeof(start) + (hasTime ? sizeof(start) : 0) + sizeof(enet_uint32);
  // `next` is the number the only channel waits for. Each round first drops what the last one
  // measured, then reads the command behind it.
  for (uint16_t next = host.peers[number].channels->incomingReliableSequenceNumber + 1; size < rest.size();) {
    rest.remove_prefix(size);
    const auto one = Look<ENetProtocol>(rest);
    const int kind = one.header.command & ENET_PROTOCOL_COMMAND_MASK;
    if (kind == ENET_PROTOCOL_COMMAND_NONE || kind >= ENET_PROTOCOL_COMMAND_COUNT) return false;
    size = enet_protocol_command_size(uint8_t(kind));
    // Commands that carry no message keep these values and pass the test below with a distance of
    // 0.
    uint16_t first = next, count = 0;
    if (kind == ENET_PROTOCOL_COMMAND_SEND_RELIABLE)
      first = ntohs(one.header.reliableSequenceNumber), count = 1, size += ntohs(one.sendReliable.dataLength);
    else if (kind == ENET_PROTOCOL_COMMAND_SEND_FRAGMENT)
      first = ntohs(one.sendFragment.startSequenceNumber), count = uint16_t(ntohl(one.sendFragment.fragmentCount)),
      size += ntohs(one.sendFragment.dataLength);
    else if (kind == ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE || kind == ENET_PROTOCOL_COMMAND_SEND_UNSEQUENCED ||
             kind == ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE_FRAGMENT)
      return false;  // this class sends none
    // The numbers wrap at 65,536, and so does the difference: 4 after 65,530 is 10 ahead. Repeated
    // old messages come out negative and pass.
    if (int16_t(first - next) > mostAhead) return false;
    // A message in its turn moves the mark on, by all its fragments if it has several, so a long
    // run within one datagram is not taken for a jump.
    if (first == next) next += count;
  }
  return true;
}

struct UdpHost::Implementation {
  UdpListener& listener;
  ENetHost* host = nullptr;
  std::vector<std::unique_ptr<UdpPeer>> peers;

  explicit Implementation(UdpListener& listener) : listener(listener) {}

  bool Open(const ENetAddress* address, size_t most) {
    static const bool isReady = enet_initialize() == 0;
    // A host that is already open is kept, so one that listens also connects through the same
    // socket.
    if (isReady && !host) host = enet_host_create(address, most, 1, 0, 0);
    if (!host) return false;
    host->checksum = enet_crc32;
    host->maximumPacketSize = largestMessage;
    // Called for each datagram before the library reads it; 1 means that it is dealt with, which
    // drops it.
    host->intercept = [](ENetHost* host, ENetEvent*) { return IsInTurn(*host) ? 0 : 1; };
    return true;
  }

  UdpPeer& Add(ENetPeer* enet) {
    UdpPeer& peer = *peers.emplace_back(std::make_unique<UdpPeer>());
    Bind(peer, enet);
    return peer;
  }
  static void Bind(UdpPeer& peer, ENetPeer* enet) {
    peer.enet = enet;
    if (enet) enet->data = &peer;
  }

  // The listener hears of it while the peer still exists. After this the reference is dead, and a
  // loop over `peers` has to step back by one.
  void End(UdpPeer& peer, DisconnectReason reason) {
    Call([&] { listener.OnDisconnected(peer, reason); });
    if (peer.enet) peer.enet->data = nullptr;
    std::erase_if(peers, [&](const auto& one) { return one.get() == &peer; });
  }

  // An exception from the listener stops here; otherwise End would not remove its peer and Poll
  // would not free its packet.
  void Call(auto&& tell) {
    try {
      tell();
    } catch (...) {
      LogError("in a network listener", std::current_exception());
    }
  }

  static void SendBytes(UdpPeer& peer, std::string_view bytes) {
    ENetPacket* packet = enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE);
    if (enet_peer_send(peer.enet, 0, packet) < 0) enet_packet_destroy(packet);  // the other side is just leaving
  }

  void OnConnect(ENetPeer* enet, uint32_t theirs, int timeout) {
    enet_peer_timeout(enet, 0, uint32_t(timeout), uint32_t(timeout));
    // Only peers that we connected have their data set by now; whoever has none comes from
    // outside.
    if (auto* peer = static_cast<UdpPeer*>(enet->data)) {
      peer->state = UdpPeer::Asking;
      SendBytes(*peer, peer->connectionData);
      return;
    }
    UdpPeer& peer = Add(enet);
    peer.isIncoming = true;
    peer.state = UdpPeer::Asking;
    // It was added first, so that it is refused and reported like any other peer.
    if (theirs != protocol) Leave(peer, CodeInvalidProtocol);
  }

  void OnReceive(UdpPeer& peer, std::string_view bytes) {
    if (peer.state == UdpPeer::Connected) return Call([&] { listener.OnMessage(peer, MessageReader(bytes)); });
    if (peer.state != UdpPeer::Asking) return;
    // On the connecting side, the first message is the welcome, whatever it says. On the other
    // side this starts as false, so an Accepts that throws counts as a rejection.
    bool isIn = !peer.isIncoming;
    if (peer.isIncoming) Call([&] { isIn = listener.Accepts(peer, MessageReader(bytes)); });
    if (!isIn) return Leave(peer, CodeRejected);
    peer.state = UdpPeer::Connected;
    // Sent before the listener is told, so that it arrives ahead of anything the listener sends
    // from there.
    if (peer.isIncoming) SendBytes(peer, "welcome");
    Call([&] { listener.OnConnected(peer); });
  }

  void OnDisconnect(UdpPeer& peer, uint32_t code) {
    // Our own leaving comes first: whoever was rejected here counts as closed here, whatever the
    // code.
    DisconnectReason reason = peer.state == UdpPeer::Leaving ? DisconnectReason::ClosedHere
                              : code == CodeClosed           ? DisconnectReason::Closed
                              : code == CodeRejected         ? DisconnectReason::Rejected
                              : code == CodeInvalidProtocol  ? DisconnectReason::InvalidProtocol
                                                             : DisconnectReason::Timeout;
    End(peer, reason);
  }

  void Leave(UdpPeer& peer, Code code) {
    if (peer.state == UdpPeer::Leaving) return;
    const bool hasNoAnswer = std::exchange(peer.state, UdpPeer::Leaving) == UdpPeer::Connecting;
    if (!peer.enet) return;
    // Messages already queued still go out before the connection ends. A peer whose name is still
    // being looked up has returned above and ends at the next poll.
    enet_peer_disconnect_later(peer.enet, code);
    // The library drops such a one without a word, and gives its place to the next; here the next poll ends it.
    if (hasNoAnswer) std::exchange(peer.enet, nullptr)->data = nullptr;
  }

  /// The library asks how long an answer is overdue only when it sends again, and that ever more seldom.
  void EndSilent() {
    for (size_t i = 0; i < peers.size(); ++i) {
      UdpPeer& peer = *peers[i];
      // Zero means that nothing sent is waiting for an answer.
      if (!peer.enet || !peer.enet->earliestTimeout) continue;
      // Unsigned, so the difference stays right when the clock wraps.
      if (host->serviceTime - peer.enet->earliestTimeout < peer.enet->timeoutMaximum) continue;
      // A reset raises no event, so the listener is told by hand.
      enet_peer_reset(peer.enet);
      // At 0 the index wraps around, and the loop brings it back to 0.
      OnDisconnect(peer, CodeLost), --i;
    }
  }

  /// Names are looked up by another thread; here the answers are taken up.
  void ConnectResolved(int timeout) {
    for (size_t i = 0; i < peers.size(); ++i) {
      UdpPeer& peer = *peers[i];
      if (peer.enet) {
        if (peer.isIncoming && peer.state == UdpPeer::Asking &&
            std::chrono::steady_clock::now() - peer.since > patience)
          Leave(peer, CodeClosed);  // only slow, perhaps: whoever is rejected never asks again
        continue;
      }
      if (peer.state == UdpPeer::Leaving) {
        // Dropping the future does not wait for the lookup, since it comes from a packaged task.
        End(peer, DisconnectReason::ClosedHere), --i;
      } else if (peer.address.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
        std::optional<ENetAddress> address = peer.address.get();
        // Null when the host has no free place; that is reported as a timeout below.
        if (address) Bind(peer, enet_host_connect(host, &*address, 1, protocol));
        peer.state = UdpPeer::Connecting;
        if (peer.enet)
          enet_peer_timeout(peer.enet, 0, uint32_t(timeout), uint32_t(timeout));
        else
          End(peer, address ? DisconnectReason::Timeout : DisconnectReason::UnknownHost), --i;
      }
    }
  }
};

UdpHost::UdpHost(UdpListener& listener) : implementation(new Implementation(listener)) {}

UdpHost::~UdpHost() {
  if (!implementation->host) return;
  // Those still connected are told at once; the listener hears nothing of it.
  for (auto& peer : implementation->peers)
    if (peer->enet) enet_peer_disconnect_now(peer->enet, CodeClosed);
  enet_host_flush(implementation->host);
  enet_host_destroy(implementation->host);
}

bool UdpHost::Listen(int port, int mostPeers, const char* address) {
  ENetAddress own{ENET_HOST_ANY, uint16_t(port)};
  if (address && enet_address_set_host_ip(&own, address) != 0) return false;
  return implementation->Open(&own, size_t(mostPeers));
}
// Needs an open host; tells the real port when Listen was given 0.
int UdpHost::Port() const {
  ENetAddress address{};
  return enet_socket_get_address(implementation->host->socket, &address) == 0 ? address.port : 0;
}

UdpPeer& UdpHost::Connect(const std::string& host, int port, std::string_view connectionData) {
  implementation->Open(nullptr, 8);
  UdpPeer& peer = implementation->Add(nullptr);
  peer.connectionData = connectionData;
  // Takes copies, because the thread may outlive the caller's strings and this host.
  std::packaged_task<std::optional<ENetAddress>()> lookUp([host, port]() -> std::optional<ENetAddress> {
    ENetAddress address{0, uint16_t(port)};
    return enet_address_set_host(&address, host.c_str()) == 0 ? std::optional(address) : std::nullopt;
  });
  // Has to be fetched before the task moves into its thread.
  peer.address = lookUp.get_future();
  std::thread(std::move(lookUp)).detach();  // without a network it may take half a minute, for which nobody waits
  return peer;
}

void UdpHost::Send(UdpPeer& peer, const MessageWriter& message) {
  // Before the peer is connected, and once it is leaving, messages are dropped silently.
  if (peer.state == UdpPeer::Connected) Implementation::SendBytes(peer, message.Bytes());
}
void UdpHost::Disconnect(UdpPeer& peer) { implementation->Leave(peer, CodeClosed); }
void UdpHost::DisconnectAll() {
  // Disconnect never removes a peer from the list, so walking it here is fine.
  for (auto& peer : implementation->peers) Disconnect(*peer);
}

// Returns early when something arrives, but leaves the reading to Poll. Needs an open host.
void UdpHost::Wait(int milliseconds) {
  enet_uint32 heard = ENET_SOCKET_WAIT_RECEIVE;
  enet_socket_wait(implementation->host->socket, &heard, uint32_t(milliseconds));
}

void UdpHost::Poll() {
  Implementation& self = *implementation;
  if (!self.host) return;
  self.ConnectResolved(timeout);
  ENetEvent event;
  for (int i = 0; i < mostAtOnce && enet_host_service(self.host, &event, 0) > 0; ++i) {
    auto* peer = static_cast<UdpPeer*>(event.peer->data);
    if (event.type == ENET_EVENT_TYPE_CONNECT) {
      self.OnConnect(event.peer, event.data, timeout);
    } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
      // The reader looks straight into the packet, which is freed on the next line, so a listener
      // must copy what it wants to keep.
      if (peer) self.OnReceive(*peer, {reinterpret_cast<char*>(event.packet->data), event.packet->dataLength});
      enet_packet_destroy(event.packet);
    } else if (event.type == ENET_EVENT_TYPE_DISCONNECT && peer) {
      self.OnDisconnect(*peer, event.data);
    }
  }
  // Last, so that answers which have already arrived count before anybody is called silent, even
  // after a long pause between polls.
  self.EndSilent();
}

}  // namespace Engine
