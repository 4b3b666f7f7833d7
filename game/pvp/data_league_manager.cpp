#include "game/pvp/data_league_manager.h"

#include "game/core/files/cache_helper.h"
#include "game/economy/currency_manager.h"

namespace Varnholt {

template <class T>
static void KeepForAMinute(CacheHelper::Key<T> key, const std::optional<T>& value) {
  if (value) CacheHelper::SetDataAsync(key, *value, TimeSpan::FromMinutes(1));
}

void DataLeagueManager::LoadData(std::optional<LeagueSeasonViewModel> leagueSeason,
                                 std::optional<PlayerLeagueResponse> playerLeague) {
  leagueSeasonViewModel = std::move(leagueSeason);
  playerLeagueResponse = std::move(playerLeague);
  KeepForAMinute(CacheHelper::CacheLeagueSeason, leagueSeasonViewModel);
  KeepForAMinute(CacheHelper::CacheLeaguePlayer, playerLeagueResponse);
}

CurrentLeagueParticipantViewModel DataLeagueManager::GetCurrentPlayerTableLeague() const {
  if (playerLeagueResponse && playerLeagueResponse->currentPlayer) return *playerLeagueResponse->currentPlayer;
  CurrentLeagueParticipantViewModel unranked;
  unranked.rank = -1;
  unranked.star = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::LeaguePoint);
  return unranked;
}

}  // namespace Varnholt
