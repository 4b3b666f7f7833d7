/*
 * Writes the opponent's id, name and power into the label once, at the start. Without a match the
 * label keeps its text; a match without a defender shows the values of a default profile.
 */
#include "game/pvp/ui_defender_info.h"

#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/pvp/match_making_manager.h"

namespace Varnholt {

void UIDefenderInfo::OnStart() {
  if (!MatchMakingManager::Exists() || !MatchMakingManager::Instance()->IsValidMatch()) return;
  const MatchMakingManager& matches = *MatchMakingManager::Instance();
  const PlayerProfileOverview defender = matches.currentResponse->defender.value_or(PlayerProfileOverview());
  info->SetText(Localized("PVP_OPPONENT", {defender.id, defender.nickName, matches.GetCurrentPowerDefTeam()}));
}

}  // namespace Varnholt
