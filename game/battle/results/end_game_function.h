#pragma once
#include "engine/routines/task.h"
#include "game/data/profile/battle_records.h"

namespace Varnholt {

class BaseHeroController;
struct ChestItemDropRate;

/// Tells the backend how a battle ended. Heroes and chests are read inside the call.
namespace EndGameFunction {

/// The answer holds the rewards; none when the call failed.
Task<std::optional<SubmitBattleResultResponse>> SubmitPvpResult(const Guid& mapId, GameMatchStatus status, int star,
                                                                float completePercentage,
                                                                const std::vector<BaseHeroController*>& heroes,
                                                                const std::vector<ChestItemDropRate>& chests);
/// Until somebody pays it, the raid's result is noted as this claim.
std::string ClaimOf(const Guid& matchId);
/// Of raids whose answer never came, or came when the game was no longer there.
Task<> PayEarlierRaids();
/// Only for its records: the game pays by itself.
Task<> SubmitPveResult(int level, int round, GameMatchStatus status, int star, float completePercentage,
                       const std::vector<BaseHeroController*>& heroes, const std::vector<ChestItemDropRate>& chests,
                       std::vector<GameResource> rewards);

}  // namespace EndGameFunction

}  // namespace Varnholt
