#pragma once

namespace Varnholt {

bool IsDeveloperMode();
/// Somebody takes pictures.
bool IsPictureClean();
/// Not while a hand shows the player what to touch: none may lie there.
bool AreOverlaysShown();

}  // namespace Varnholt
