#pragma once
#include "engine/routines/task.h"
#include "game/data/game_resource.h"

namespace Varnholt {

/// What was rolled for a purchase or a claim that didn't come through. Whoever tries again gets the same.
namespace KeptRolls {

/// None where nothing waits.
std::vector<GameResource> Find(const std::string& name);
void Keep(const std::string& name, const std::vector<GameResource>& promised, const std::vector<GameResource>& rolled);
/// These have reached the player, or are on their way.
void Drop(const std::string& name, const std::vector<GameResource>& rewards);

/// Makes ready what is promised, or what an earlier attempt has left of it. None when the backend could not make all of
/// it, of which the player is told, or when somebody else plays by now. What it has made waits for the next attempt.
/// With a `gain` (see `GainFor`) chance gives the same on each of the player's phones.
Task<std::optional<std::vector<GameResource>>> Roll(std::string name, std::vector<GameResource> promised,
                                                    std::string gain = "");

}  // namespace KeptRolls

}  // namespace Varnholt
