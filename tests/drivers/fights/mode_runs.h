#pragma once
#include <string>

class Testbed;

namespace Varnholt {

/// Enters a level of "gold_rush", "soul_rush", "tower" or "defence" by touches, with a ticket for it: from the home
/// screen, or from the tab of modes with any menu open.
void EnterLevel(Testbed& game, const std::string& mode, int level);

}  // namespace Varnholt
