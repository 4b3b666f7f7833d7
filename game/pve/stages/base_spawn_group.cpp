/*
 * Keeps for a spawn group the manager that Init is given.
 */
#include "game/pve/stages/base_spawn_group.h"

#include "game/pve/stages/spawn_group_manager.h"

namespace Varnholt {

void BaseSpawnGroup::Init(SpawnGroupManager& manager) { _spawnGroupManager = &manager; }

}  // namespace Varnholt
