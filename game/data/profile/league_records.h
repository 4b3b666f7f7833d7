/// The league: a season's ranking of players by the stars they win in raids.
#pragma once
#include "engine/format/date_time.h"
#include "game/data/game_resource.h"

namespace Varnholt {

/// Within a tier the bare name is the lowest, then 3 to 1.
ENUM(GameLeagueRank, Unranked, Wood, Wood3, Wood2, Wood1, Bronze, Bronze3, Bronze2, Bronze1, Silver, Silver3, Silver2,
     Silver1, Gold, Gold3, Gold2, Gold1, Master, Master3, Master2, Master1, Champion, Champion3, Champion2, Champion1,
     Legend, Legend3, Legend2, Legend1)
ENUM(GameLeagueTier, Unranked, Wood, Bronze, Silver, Gold, Master, Champion, Legend)

namespace LeagueHelper {
GameLeagueTier GetTier(GameLeagueRank rank);
/// From the lowest.
std::vector<GameLeagueRank> GetTierRank(GameLeagueTier tier);
/// Whom somebody of that tier may meet in a raid: its own ranks, and those of the tiers beside it.
std::vector<GameLeagueRank> GetMatchmakingRankForTier(GameLeagueTier tier);
}  // namespace LeagueHelper

struct LeagueSeasonRankViewModel : UpperCaseRecord {
  GameLeagueRank rank = GameLeagueRank::Unranked;
  int minStar = 0;
  std::optional<int> maxStar;
  std::vector<GameResource> rewards;
  FIELDS(LeagueSeasonRankViewModel, rank, minStar, maxStar, rewards)
};

struct LeagueSeasonViewModel : UpperCaseRecord {
  int id = 0;
  std::string name;
  DateTime startedAt, endedAt;
  std::vector<LeagueSeasonRankViewModel> ranks;
  FIELDS(LeagueSeasonViewModel, id, name, startedAt, endedAt, ranks)
};

struct LeagueParticipantViewModel : UpperCaseRecord {
  int rank = 0;  // the place on the board
  int64_t playerId = 0;
  int avatarId = 0;
  std::string nickName;
  int star = 0;
  int successfulAttack = 0, successfulDefense = 0;
  float winRate = 0;  // 0 to 1
  FIELDS(LeagueParticipantViewModel, rank, playerId, avatarId, nickName, star, successfulAttack, successfulDefense,
         winRate)
};

struct ParticipantRankViewModel : UpperCaseRecord {
  GameLeagueRank rank = GameLeagueRank::Unranked;
  std::optional<DateTime> receivedAt;  // when its reward was paid
  bool IsReceived() const { return receivedAt.has_value(); }
  FIELDS(ParticipantRankViewModel, rank, receivedAt)
};

struct CurrentLeagueParticipantViewModel : LeagueParticipantViewModel {
  std::vector<ParticipantRankViewModel> participantRanks;  // reached this season
  FIELDS(CurrentLeagueParticipantViewModel, participantRanks)
};

struct ClaimedRankViewModel : UpperCaseRecord {
  int leagueSeasonId = 0;
  GameLeagueRank rank = GameLeagueRank::Unranked;
  FIELDS(ClaimedRankViewModel, leagueSeasonId, rank)
};

struct PlayerLeagueResponse : UpperCaseRecord {
  std::optional<CurrentLeagueParticipantViewModel> currentPlayer;
  std::vector<LeagueParticipantViewModel> currentPlayerLeaderboard, topPlayerLeaderboard;
  std::vector<ClaimedRankViewModel> claimedBefore;  // in the last season that the player took part in
  FIELDS(PlayerLeagueResponse, currentPlayer, currentPlayerLeaderboard, topPlayerLeaderboard, claimedBefore)
};

}  // namespace Varnholt
