#pragma once
#include <functional>

class Testbed;

namespace Varnholt {

/// Goes on as somebody new to the game would, with short battles. False when so many seconds were not enough.
bool TravelUntil(Testbed& game, const std::function<bool()>& holds, double seconds);

}  // namespace Varnholt
