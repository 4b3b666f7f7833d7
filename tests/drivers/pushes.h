/// What the backend tells a signed-in player by itself.
#pragma once
#include "engine/base/log.h"

class Testbed;
namespace Server {
class Backend;
}

namespace Varnholt {

/// A packet that means nothing to the game. Once it has come, all before it have been heard.
struct LastPacket : Engine::LogListener {
  static constexpr const char* id = "end-of-push";
  void Hear(Engine::LogLevel, std::string_view message) override {
    if (message.ends_with(id)) hasCome = true;
  }
  std::atomic<bool> hasCome = false;
};

/// Waits for the live connection, lets `send` tell the backend what to push, and runs the game until it has heard.
void Push(Testbed& game, const std::function<void(Server::Backend& backend, int64_t player)>& send);

}  // namespace Varnholt
