#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"
#include "game/data/profile/league_records.h"

namespace Varnholt {

/// The league's season, and where the player stands in it.
class DataLeagueManager : public Singleton<DataLeagueManager> {
public:
  static constexpr int starsToTakePart = 50;

  /// What came with the profile; good for a minute.
  void LoadData(std::optional<LeagueSeasonViewModel> leagueSeason, std::optional<PlayerLeagueResponse> playerLeague);
  /// Asks the backend, at most once a minute.
  Task<> GetDataAsync();

  /// Claims what these ranks of the season pay and brings it into the wallet, whatever becomes of the caller. False
  /// when the backend refuses; then nothing has changed.
  Task<bool> ClaimRewards(std::vector<GameLeagueRank> ranks, std::string eventIc);
  Task<bool> ReceiveLeagueReward(int leagueSeasonId, std::vector<GameLeagueRank> ranks);
  /// Only here, without asking the backend.
  void SetReceiveLstRewards(const std::vector<GameLeagueRank>& received);

  bool IsUserInLeague() const;
  /// Without a standing: the league points in the wallet, and no rank.
  CurrentLeagueParticipantViewModel GetCurrentPlayerTableLeague() const;
  /// Those around the player.
  std::vector<LeagueParticipantViewModel> GetCurrentPlayerLeaderboard() const;
  std::vector<LeagueParticipantViewModel> GetTopPlayerLeaderboard() const;
  const std::optional<LeagueSeasonViewModel>& GetPlayerInfoRankSeason() const { return leagueSeasonViewModel; }
  /// The band of the season in which so many stars lie.
  LeagueSeasonRankViewModel GetPlayerInfoRankTable(int star) const;

  void OnEnable() override;
  void OnDisable() override;

private:
  void RefreshAtHome(const std::string& scene);
  void PayReceived();
  /// Those of them that are not paid yet, as the season pays them.
  static Task<> Pay(LeagueSeasonViewModel season, std::vector<ClaimedRankViewModel> claimed, std::string eventIc);

  std::optional<LeagueSeasonViewModel> leagueSeasonViewModel;
  std::optional<PlayerLeagueResponse> playerLeagueResponse;
  Lock mutex;  // between claims and refreshes
  FIELDS(DataLeagueManager)
};

}  // namespace Varnholt
