/*
 * Rewrites the warning once a second, from countdownTime down to 1, then hides it; with zero it
 * hides at once.
 */
#include "game/pvp/pvp_mode_ui.h"

#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

Routine PVPModeUI::CountDown() {
  for (int _currentTime = countdownTime; _currentTime > 0; --_currentTime) {
    warningText->SetText(Localized("PVP_NEUTRAL_WARNING", {_currentTime}));
    co_await Seconds(1);
  }
  ToggleNeutralWarning(false);
}

}  // namespace Varnholt
