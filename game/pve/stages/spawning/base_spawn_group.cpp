#include "game/pve/stages/spawning/base_spawn_group.h"

#include "engine/base/log.h"
#include "game/pve/level_design.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"

namespace Varnholt {

void BaseSpawnGroup::Init(SpawnGroupManager& manager) { _spawnGroupManager = &manager; }

bool BaseSpawnGroup::ReportUnless(bool hasPoints, const std::string& nameGroup) const {
  if (!hasPoints) LogError("[Survival] " + nameGroup + " Spawn missing point: " + node->name);
  return hasPoints;
}

int BaseSpawnGroup::CharacterIdOf(const Node& model) {
  const auto* character = model.Get<BaseCharacterController>();
  return character ? character->id : 0;
}

SpawnGroupDto BaseSpawnGroup::ToSpawnDto() const {
  SpawnGroupDto record;
  record.spawnGroupId = spawnGroupId, record.level = level, record.expDrop = expDrop;
  return record;
}

void BaseSpawnGroup::FromSpawnDto(const SpawnGroupDto& record, const CharacterIds&) {
  level = record.level, expDrop = record.expDrop;
}

}  // namespace Varnholt
