/*
 * Greys the button at each enabling unless the league data exists and says that the player takes
 * part.
 */
#include "game/pvp/league/league_btn.h"

#include "engine/ui/image_view.h"
#include "game/pvp/data_league_manager.h"

namespace Varnholt {

void LeagueBtn::OnEnable() {
  btnImage->SetGrey(!DataLeagueManager::Exists() || !DataLeagueManager::Instance()->IsUserInLeague());
}

}  // namespace Varnholt
