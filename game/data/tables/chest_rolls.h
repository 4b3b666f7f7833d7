/// What is in a chest when it is opened.
#pragma once
#include "engine/random/random.h"
#include "game/data/tables/drop_configs.h"

namespace Varnholt::ChestRolls {

/// Adds what it always holds, or may; equal items are one.
void AddMainDrops(std::vector<GameResource>& items, const ChestItemDropRate& chest, RandomSource& random);
/// With extras, which `picks` chooses. Once there are `limit` kinds, they bring no new one.
std::vector<GameResource> Open(const std::vector<ChestItemDropRate>& chests, int limit, RandomSource& random,
                               RandomSource& picks);

}  // namespace Varnholt::ChestRolls
