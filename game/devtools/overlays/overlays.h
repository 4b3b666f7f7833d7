#pragma once

namespace Varnholt {

bool IsDeveloperMode();
/// Somebody takes pictures.
bool IsPictureClean();
bool AreOverlaysShown();

}  // namespace Varnholt
