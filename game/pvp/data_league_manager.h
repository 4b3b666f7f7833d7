#pragma once
#include "game/core/singleton.h"
#include "game/data/profile/league_records.h"

namespace Varnholt {

/// The league's season, and where the player stands in it.
class DataLeagueManager : public Singleton<DataLeagueManager> {
public:
  /// What came with the profile; good for a minute.
  void LoadData(std::optional<LeagueSeasonViewModel> leagueSeason, std::optional<PlayerLeagueResponse> playerLeague);
  const std::optional<LeagueSeasonViewModel>& GetPlayerInfoRankSeason() const { return leagueSeasonViewModel; }
  /// Without a standing: the league points in the wallet, and no rank.
  CurrentLeagueParticipantViewModel GetCurrentPlayerTableLeague() const;

private:
  std::optional<LeagueSeasonViewModel> leagueSeasonViewModel;
  std::optional<PlayerLeagueResponse> playerLeagueResponse;
  FIELDS(DataLeagueManager)
};

}  // namespace Varnholt
