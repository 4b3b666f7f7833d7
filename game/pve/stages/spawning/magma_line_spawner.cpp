/*
 * Fetches one magma slime when the fight begins and gives it the two ends of its line.
 */
#include "game/pve/stages/spawning/magma_line_spawner.h"

#include "game/monsters/slimes/magma_slime.h"
#include "game/pve/level_design.h"

namespace Varnholt {

SpawnGroupDto MagmaLineSpawner::ToSpawnDto() const {
  SpawnGroupDto record = HazardGroup::ToSpawnDto();
  record.numSpawn = 1;
  return record;
}

Task<> MagmaLineSpawner::Begin() {
  isDoneInit = true;
  if (!co_await FightBegins()) co_return;
  const BaseMonster* slime = co_await Bring(node->Position());
  auto* magma = slime ? slime->Get<MagmaSlime>() : nullptr;
  // A length of 5 along X puts the ends 2.5 to either side of the object.
  const Vec3 half = (axis == LineAxis::X ? Vec3(1, 0, 0) : Vec3(0, 0, 1)) * (lineLength / 2);
  // Nothing to do when Bring gave none.
  if (magma) magma->SetPointMove(node->Position() - half, node->Position() + half);
}

}  // namespace Varnholt
