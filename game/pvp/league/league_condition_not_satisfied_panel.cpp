/*
 * Writes the star count it is given, the player's own, into the message and then opens the panel.
 */
#include "game/pvp/league/league_condition_not_satisfied_panel.h"

#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

void LeagueConditionNotSatisfiedPanel::Show(int currentStar) {
  messageLabel->SetText(Localized("LEAGUE_NEEDS_STARS", {currentStar}));
  node->SetActive(true);
}

}  // namespace Varnholt
