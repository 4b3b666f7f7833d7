/// The live connection of a phone, which keeps what it hears.
#pragma once
#include "engine/net/udp.h"
#include "tests/server/phone.h"

namespace Server {

// Callbacks of the host fill the public fields while it is polled. The waiting methods poll by
// themselves; a test that uses none of them has to call Poll.
class Device : UdpListener {
public:
  Device(const Backend& backend, const Value& login, std::string_view keyWord = "word of the game")
      : Device(backend, Introduction(login["Id"].Integer(), login["SessionId"].Text(), keyWord)) {}
  Device(const Backend& backend, const std::string& introduction) {
    host.Connect("127.0.0.1", backend.SocketPort(), introduction);
  }

  // Open to tests, which damage these bytes and give them to the second constructor.
  static std::string Introduction(int64_t player, std::string_view session, std::string_view keyWord) {
    MessageWriter introduction;
    introduction.PutText(keyWord);
    introduction.PutInt64(player);
    introduction.PutText(session);
    return introduction.Bytes();
  }

  void Poll() { host.Poll(); }
  /// Until that many packets have come; false when they don't.
  bool Hear(size_t count) {
    return WaitFor([&] { return packets.size() >= count; });
  }
  bool Connect() {
    // A reason ends the wait as well, so a refused connection gives false at once and not after a
    // minute.
    return WaitFor([&] { return isConnected || reason; }) && isConnected;
  }

  bool IsClosed() {
    return WaitFor([&] { return reason.has_value(); });
  }

  bool isConnected = false;
  std::optional<DisconnectReason> reason;  // why the connection ended
  std::vector<std::pair<std::string, Value>> packets;

private:
  // Tests the condition before the first poll, so what has come already counts without waiting.
  // Gives up after 60 seconds, and the last test includes what the final poll brought.
  bool WaitFor(const std::function<bool()>& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    for (; !condition() && std::chrono::steady_clock::now() < end;
         std::this_thread::sleep_for(std::chrono::milliseconds(1)))
      Poll();
    return condition();
  }
  void OnConnected(UdpPeer&) override { isConnected = true; }
  void OnDisconnected(UdpPeer&, DisconnectReason why) override { isConnected = false, reason = why; }
  void OnMessage(UdpPeer&, MessageReader message) override {
    // Read in a statement of its own, since the order of arguments in a call isn't fixed and the
    // id comes before the content.
    std::string id = message.GetText();
    packets.emplace_back(std::move(id), ParseJson(message.GetText()));
  }

  // Declared last, so it is destroyed before the fields that its callbacks write to.
  UdpHost host{*this};
};

}  // namespace Server
