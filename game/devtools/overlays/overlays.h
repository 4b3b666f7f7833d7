#pragma once

namespace Varnholt {

/// In developer mode, while nobody takes pictures and no window of the tools lies over the screen.
bool AreOverlaysShown();

}  // namespace Varnholt
