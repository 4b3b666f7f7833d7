#pragma once
#include "game/data/profile/league_records.h"
#include "server/net/routes.h"

namespace Server {

/// What a player has won in raids this season, which nobody but the server counts.
void SetStars(Call& call, int64_t player, int stars);
int StarsOf(Call& call, int64_t player);
/// The same for the call's player. To whoever comes for the first time since a season ended it sends what that one
/// still owes: so its end costs nobody time.
int EnterSeason(Call& call);
GameLeagueRank RankOf(const Content& content, int stars);

/// In a store from when a season ended for all at once.
void SettleSeasons(Call& call);
/// After a change of the bands.
void SettleRanks(Call& call);

}  // namespace Server
