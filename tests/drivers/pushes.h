/// What the backend tells a signed-in player by itself.
#pragma once
#include "engine/precompiled.h"

class Testbed;
namespace Server {
class Backend;
}

namespace Varnholt {

/// Waits for the live connection, lets `send` tell the backend what to push, and runs the game until it has heard.
void Push(Testbed& game, const std::function<void(Server::Backend& backend, int64_t player)>& send);

}  // namespace Varnholt
