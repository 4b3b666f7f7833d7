/*
 * Holds what the kinds of group share: the link to their manager, checks that log what a map
 * lacks, and the fields of the design record that fit any group.
 */
#include "game/pve/stages/spawning/base_spawn_group.h"

#include "engine/base/log.h"
#include "game/pve/level_design.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"

namespace Varnholt {

void BaseSpawnGroup::Init(SpawnGroupManager& manager) { _spawnGroupManager = &manager; }

bool BaseSpawnGroup::CheckPoints(bool areAllThere, const std::string& nameGroup) const {
  if (!areAllThere) LogError("[Survival] " + nameGroup + " Spawn missing point: " + node->name);
  return areAllThere;
}

bool BaseSpawnGroup::CheckPoints(const std::vector<Ref<Node>>& points, const std::string& nameGroup) const {
  // An empty list passes, since all_of is true for it.
  return CheckPoints(std::ranges::all_of(points, [](const Ref<Node>& point) { return bool(point); }), nameGroup);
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

// Only level and drop are taken back; the group keeps its own spawnGroupId whatever the record
// says.
void BaseSpawnGroup::FromSpawnDto(const SpawnGroupDto& record, const CharacterIds&) {
  level = record.level, expDrop = record.expDrop;
}

}  // namespace Varnholt
