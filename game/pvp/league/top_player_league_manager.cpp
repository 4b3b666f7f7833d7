/*
 * Fills the list with one row for each participant, in the order of the data, and writes how long
 * the season still lasts.
 */
#include "game/pvp/league/top_player_league_manager.h"

#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/world_time_api.h"
#include "game/pvp/league/item_ui_player_league.h"

namespace Varnholt {

void TopPlayerLeagueManager::InitListRank(const std::vector<LeagueParticipantViewModel>& data,
                                          const LeagueSeasonViewModel& dataLeagueSeason) {
  // Without this a second call would add its rows to the old ones.
  for (Node* old : parentListPlayer->Children()) Destroy(old);
  for (const LeagueParticipantViewModel& player : data)
    Copy(itemPlayer, parentListPlayer.Get())
        ->SetData(player.nickName, player.rank, player.star, player.winRate, player.avatarId,
                  std::to_string(player.playerId) == Qov::QovApp::Instance().id);
  // A season that is already over counts as no time left instead of a negative one.
  const TimeSpan left = std::max(dataLeagueSeason.endedAt - WorldTimeAPI::GetCurrentUtcDateTime(), TimeSpan());
  txtTimeEnd->SetText(Localized("LEAGUE_ENDS_IN", {left.Days(), left.Hours()}));
}

}  // namespace Varnholt
