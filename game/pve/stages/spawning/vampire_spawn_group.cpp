/*
 * Puts a swarm of numBat bats, of a randomly drawn prefab, at each spawn point and counts their
 * deaths. The target, tally.all, is points times bats and is worked out again whenever either may
 * have changed. Each swarm gets a callback that leads its deaths to OnBatDead, and the last one
 * reports the group as cleared to the manager.
 */
#include "game/pve/stages/spawning/vampire_spawn_group.h"

#include "engine/random/random.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/monsters/bats/vampire_group.h"
#include "game/pve/level_design.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"

namespace Varnholt {

void VampireSpawnGroup::OnStart() {
  CountBats();
  isDoneInit = true;
}

Map<std::string, int> VampireSpawnGroup::GetDictMonsterSizes() const {
  Map<std::string, int> sizes;
  // Chance may draw the same prefab for every point, so each key gets the full number: 3 points
  // with 10 bats make 30 for each template.
  for (const CacheRefRpgData& unit : GetCollectData()) sizes[unit.refe.Key()] = int(spawnPoints.size()) * numBat;
  return sizes;
}

bool VampireSpawnGroup::ValidateMap(const std::string& nameGroup) const { return CheckPoints(spawnPoints, nameGroup); }

// ---- its swarms

void VampireSpawnGroup::Spawn() {
  if (!SpawnGroupManager::MaySpawn()) return;
  CountBats();  // the battle design may have changed them
  // With nothing to spawn no death would ever report the group, so it counts as cleared at once
  // and the next can follow.
  if (tally.all == 0 || prefabs.empty()) return ReportCleared();
  for (const Ref<Node>& point : spawnPoints) {
    const Ref<VampireGroup>& prefab = prefabs[engineRandom.Below(int(prefabs.size()))];
    Node* swarm = Copy(*prefab->node, point->Position(), Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
    // Bats may outlive the group; the Ref lets a late death pass without effect.
    swarm->Get<VampireGroup>()->Init(level, numBat, [group = Ref(this)](BaseMonster& bat) {
      if (group) group->OnBatDead(bat);
    });
  }
  tally.come = tally.all;
}

void VampireSpawnGroup::OnBatDead(BaseMonster&) {
  if (++tally.gone == tally.all) ReportCleared();
}

void VampireSpawnGroup::ReportCleared() {
  // Emptied before the call, so it runs at most once. The manager may have taken it away already;
  // the clearing still counts below.
  if (auto once = std::exchange(onGroupCleared, nullptr)) once(spawnDelay);
  _spawnGroupManager->CheckEndSpawn();
}

// ---- the battle design

std::vector<CacheRefRpgData> VampireSpawnGroup::GetCollectData() const {
  std::vector<CacheRefRpgData> units;
  for (const Ref<VampireGroup>& prefab : prefabs)
    for (const AssetId<Node>& reference : prefab->GetSpawnReferences()) units.push_back({reference, level});
  return units;
}

SpawnGroupDto VampireSpawnGroup::ToSpawnDto() const {
  SpawnGroupDto record = BaseSpawnGroup::ToSpawnDto();
  for (const Ref<Node>& point : spawnPoints) record.spawnPoints.emplace_back(point->Position());
  record.numSpawn = numBat;
  return record;
}

void VampireSpawnGroup::FromSpawnDto(const SpawnGroupDto& record, const CharacterIds& ids) {
  BaseSpawnGroup::FromSpawnDto(record, ids);
  // A negative number becomes 0, which makes Spawn report the group as cleared.
  numBat = std::max(record.numSpawn, 0);
  spawnPoints.clear();  // the authored ones may be any objects of the map
  for (const SerializedVector3& place : record.spawnPoints)
    spawnPoints.emplace_back(NewNode("Point", node))->SetPosition(place);
  CountBats();
}

}  // namespace Varnholt
