/*
 * Forwards the ways off the island to the HomeUI instance, which must exist by then.
 */
#include "game/home/island_ways.h"

#include "game/home/home_ui.h"

namespace Varnholt {

void IslandWays::GoHome() { HomeUI::Instance()->ShowBattlePanel(); }
void IslandWays::ShowLeague() { HomeUI::Instance()->ShowLeagueScene(); }
void IslandWays::ShowMatchMaking() { HomeUI::Instance()->ShowMatchMaking(); }

}  // namespace Varnholt
