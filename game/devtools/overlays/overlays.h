#pragma once

namespace Varnholt {

/// In developer mode, while nobody takes pictures.
bool AreOverlaysShown();

}  // namespace Varnholt
