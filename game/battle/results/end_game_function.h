#pragma once
#include "engine/routines/task.h"
#include "game/data/profile/battle_records.h"

namespace Varnholt {

class BaseHeroController;
struct ChestItemDropRate;

/// Tells the backend how a battle ended. Heroes and chests are read inside the call.
namespace EndGameFunction {

/// It is noted, and sent when somebody asks for its worth (`late_pay.h`).
void SubmitPvpResult(const Guid& mapId, GameMatchStatus status, int star, float completePercentage,
                     const std::vector<BaseHeroController*>& heroes, const std::vector<ChestItemDropRate>& chests);
/// Only for its records: the game pays by itself.
Task<> SubmitPveResult(int level, int round, GameMatchStatus status, int star, float completePercentage,
                       const std::vector<BaseHeroController*>& heroes, const std::vector<ChestItemDropRate>& chests,
                       std::vector<GameResource> rewards);

}  // namespace EndGameFunction

}  // namespace Varnholt
