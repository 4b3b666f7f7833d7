/// What the backend has drawn from a chest lies ready in the profile until it is paid for. So nothing is lost, and the
/// guarantee is kept, when the price can't be taken or the game closes first.
#pragma once
#include "engine/routines/task.h"
#include "game/data/game_resource.h"

namespace Varnholt {

enum class ChestType : int;
struct ProcessRewardResult;

namespace UnpaidDraws {

/// So many of that chest, the oldest first; the backend draws those that are missing, and tells what it has drawn
/// unheard before. They lie ready until `Grant`.
Task<ProcessRewardResult> Draw(ChestType chest, int amount);
int Count(ChestType chest);
/// The player gets them, inside the call: whoever calls it has just taken the price, so much for each. One that is free
/// has the name of what it is for: `GainFor`.
void Grant(ChestType chest, const std::vector<GameResource>& draws, const GameResource& price,
           const std::string& gain = "");

}  // namespace UnpaidDraws
}  // namespace Varnholt
