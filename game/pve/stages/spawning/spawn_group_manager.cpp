/*
 * Runs the groups below its node in order, one at a time by _idx. StartSpawn launches Begin, which
 * waits until the groups and the fight are ready and then sets the timer of the first group.
 * SpawnNext brings a group and sets the timer of the one after it, while the clearing of a group
 * sets a competing timer through onGroupCleared. Groups also report to CheckEndSpawn, which keeps
 * a count of its own apart from _idx.
 */
#include "game/pve/stages/spawning/spawn_group_manager.h"

#include "game/battle/battle_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/pve/stages/pieces/campaign_land.h"

namespace Varnholt {

void SpawnGroupManager::OnWake() {
  for (BaseSpawnGroup* group : node->GetAllInChildren<BaseSpawnGroup>()) {
    _spawnGroups.push_back(group);
    group->Init(*this);
    group->onGroupCleared = [this](float delay) { StartNextSpawn(delay); };
  }
}

void SpawnGroupManager::OnStart() {
  _spawnIndicatorPrefab = InSceneAssetManager::Instance()->LoadAssetHandle<Node>("VFX_Survival_Spawn");
}

bool SpawnGroupManager::AreGroupsReady() const {
  // A group that has gone counts as ready, so it can't hold up Begin or GetDictMonsterSizes
  // forever.
  return std::ranges::all_of(_spawnGroups, [](const auto& group) { return !group || group->IsDoneInit(); });
}

Task<Map<std::string, int>> SpawnGroupManager::GetDictMonsterSizes() {
  co_await Until([this] { return AreGroupsReady(); });
  // Merged by maximum, not by sum: groups that need 5 and 8 of one key give 8. A new key starts at
  // 0.
  Map<std::string, int> sizes;
  for (const Ref<BaseSpawnGroup>& group : _spawnGroups)
    if (group)
      for (const auto& [key, size] : group->GetDictMonsterSizes()) sizes[key] = std::max(sizes[key], size);
  co_return sizes;
}

bool SpawnGroupManager::ValidateMap() const {
  return std::ranges::all_of(node->GetAllInChildren<BaseSpawnGroup>(true),
                             [this](const BaseSpawnGroup* group) { return group->ValidateMap(node->name); });
}

// ---- one after the other

bool SpawnGroupManager::MaySpawn() {
  return BattleController::instance && !BattleController::IsGameEnd() && !BattleController::IsNewEndGame();
}

void SpawnGroupManager::StartSpawn() {
  if (!std::exchange(hasBegun, true)) StartRoutine(Begin());
}

Routine SpawnGroupManager::Begin() {
  co_await Until([this] { return AreGroupsReady() && BattleController::IsGamePlaying(); });
  if (!_spawnGroups.empty() && _spawnGroups.front()) StartNextSpawn(_spawnGroups.front()->autoSpawnTime);
}

void SpawnGroupManager::StartNextSpawn(float delay) {
  if (MaySpawn() && _idx < int(_spawnGroups.size())) StartRoutine(SpawnNext(delay));
}

// If the next group is due after 30 seconds, but the one before is cleared at 12 with a delay of
// 3, this resumes at 15 and the longer wait is dropped.
Routine SpawnGroupManager::SpawnNext(float delay) {
  co_await Seconds(delay);
  StopAllRoutines();  // of its own time and the clearing of the one before, only the first counts
  if (!MaySpawn()) co_return;
  // A group that is cleared late must not hurry the group after the next, so its callback goes as
  // soon as its successor comes.
  if (_idx > 0) _spawnGroups[_idx - 1]->onGroupCleared = nullptr;
  _spawnGroups[_idx++]->Spawn();
  if (_idx < int(_spawnGroups.size())) StartNextSpawn(_spawnGroups[_idx]->autoSpawnTime);
}

void SpawnGroupManager::StopAllGroupSpawnOnEndGame() {
  StopAllRoutines();
  for (const Ref<BaseSpawnGroup>& group : _spawnGroups)
    if (group) group->StopSpawn();
}

void SpawnGroupManager::ShowIndicator(Vec3 place) const {
  if (_spawnIndicatorPrefab.IsDone()) VFXPoolManager::SpawnVFXSafe(_spawnIndicatorPrefab.Result(), place);
}

// ---- those that have come

void SpawnGroupManager::FollowCharacter() {
  for (const Ref<BaseMonster>& monster : _listMonsters)
    if (monster) monster->ForceFollowCharacter();
}

BaseSpawnGroup::Tally SpawnGroupManager::GetTally() const {
  BaseSpawnGroup::Tally sum;
  for (const Ref<BaseSpawnGroup>& group : _spawnGroups)
    if (group) sum += group->GetTally();
  return sum;
}

void SpawnGroupManager::CheckEndSpawn() {
  if (BattleController::instance && BattleController::instance->hasGate) return;
  // The event is raised just once, when the count meets the number of groups.
  if (++_countCleared == int(_spawnGroups.size())) onAllGroupCleared();
}

}  // namespace Varnholt
