#pragma once
#include "game/data/profile/league_records.h"
#include "server/routes.h"

namespace Server {

/// What a player has won in raids this season, which nobody but the server counts.
void SetStars(Call& call, int64_t player, int stars);
GameLeagueRank RankOf(const Content& content, int stars);

/// Ends the last season when its time is over.
void KeepSeason(Call& call);
/// After a change of the bands.
void SettleRanks(Call& call);

}  // namespace Server
