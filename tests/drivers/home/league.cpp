// Where the player stands in the league.
#include "server/raids/league.h"
#include "game/core/files/cache_helper.h"
#include "game/core/time/world_time_api.h"
#include "game/data/saves/core_data.h"
#include "server/backend.h"
#include "server/net/handlers.h"
#include "tests/drivers/clocks.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

// Both forms set the stars on the backend as the signed-in player; isPaid decides whether the
// rewards are claimed as well.
template <bool isPaid>
static void GiveStars(Testbed& game, const Step& step) {
  game.Backend().ActAs(SignedInPlayer(), [&](Server::Call& call) {
    // Comes before the standing is read, so that the ranks listed there are those that N stars
    // reach.
    Server::SetStars(call, call.player, int(step.numbers[0]));
    if (!isPaid) return;
    Qov::ReceiveRankRewardsCommand command{{}, Server::GetLeague(call).id, {}};
    const PlayerLeagueResponse standing = Server::GetStanding(call);
    // Ranks whose reward has been received are left out of the claim, so the step can be used
    // again with more stars.
    for (const ParticipantRankViewModel& reached : standing.currentPlayer->participantRanks)
      if (!reached.IsReceived()) command.ranks.push_back(reached.rank);
    Server::ClaimRanks(call, command);
  });
  // The game keeps the player's standing in a cache and could go on showing the old stars from it.
  CacheHelper::RemoveDataAsync(CacheHelper::CacheLeaguePlayer);
}

static const StepForm starSteps[] = {
    {"stars N paid", "and the rewards of all ranks up to there have been claimed", GiveStars<true>},
    {"stars N", "that the player has won in the league's season", GiveStars<false>},
};
static const StepForm leagueEndStep("league season ends", "all clocks move on", [](Testbed& game, const Step&) {
  DateTime end;
  game.Backend().ActAs(0, [&](Server::Call& call) { end = Server::GetLeague(call).endedAt; });
  constexpr double toBeSure = 10;  // the game's clock is a bit off, on a busy machine by seconds
  // If the season ends in 3600 seconds, the clocks move by 3610.
  MoveClocks(end - WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromSeconds(toBeSure));
});
static const StepForm namelessStep("nameless", "the player has not said yet how they are called",
                                   [](Testbed&, const Step&) { CoreData::Instance()->globalData.hasSetName = false; });

}  // namespace Varnholt
