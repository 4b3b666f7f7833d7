/*
 * Posts guards on the building's slots when stats are applied in a battle, and destroys them when
 * it is removed. Guards are kept in unitOnCastle, apart from the units that the spawner sends out,
 * so they take no room under maxCreep.
 */
#include "game/buildings/garrisons/guarded_building.h"

#include "engine/base/log.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/health_component.h"
#include "game/core/scenes/in_scene_asset_manager.h"

namespace Varnholt {

Task<Map<std::string, int>> GuardedBuilding::GetDictMonsterSizes() {
  Map<std::string, int> sizes;
  const std::vector<std::string>& keys = buildingConfig.unitSpawnPrefabs;
  // Whole division: a maxCreep of 10 among 3 keys gives 3 each. With no keys the loop doesn't run,
  // so nothing is divided by zero.
  for (const std::string& key : keys) sizes[key] = spawnerConfig->maxCreep / int(keys.size());
  co_return sizes;
}

void GuardedBuilding::ApplyBuildingStats(const BuildingConfig& config) {
  BaseSpawner::ApplyBuildingStats(config);
  if (!BattleController::instance) return;
  SpawnUnitOnCastle();
  BattleController::instance->AddTowerToList(ReportName());
}

void GuardedBuilding::SpawnUnitOnCastle() {
  const std::vector<std::string>& keys = buildingConfig.unitExtendAttackPrefabs;
  // The shorter list decides: 3 keys and 2 slots give 2 guards.
  for (size_t i = 0; i < std::min(keys.size(), slots.size()); ++i) SpawnEntityOnSlot(keys[i], slots[i]);
}

Task<> GuardedBuilding::SpawnEntityOnSlot(std::string key, Ref<Node> slot) {
  const auto life = node->LifeNumber();
  Node* model = co_await InSceneAssetManager::Instance()->LoadAssetAsync<Node>(key);
  // Nothing has been copied yet, so there is nothing to give back if the building is gone.
  if (!IsAlive() || IsDead() || node->LifeNumber() != life) co_return;
  Node* copy = Copy(*model, slot->Position(), slot->Rotation(), node);
  auto* guard = copy->Get<BaseMonster>();
  if (!guard) {
    LogError(key + " is no monster");
    co_return Destroy(copy);
  }
  const std::optional<CharacterStasConfig> stats = StatsOf(*guard);
  // Guards get neither spawner nor removal callback, so unitOnCastle is how Remove finds them.
  guard->Init(false, buildingConfig.level, nullptr, nullptr, nullptr, true, stats ? &*stats : nullptr);
  guard->SetInCastle(slot->Position(), bonusRangeForUnitOnCastle);
  guard->characterHeath->node->SetActive(false);
  copy->tag = "Untagged";
  unitOnCastle.push_back(guard);
  ++totalSpawn;
  OnGuardPosted(*guard);
}

void GuardedBuilding::Remove(bool isForce) {
  // The list is emptied before the guards are destroyed, so a second call finds none.
  for (const Ref<BaseMonster>& guard : std::exchange(unitOnCastle, {}))
    if (guard) Destroy(guard->node);
  BaseSpawner::Remove(isForce);
}

}  // namespace Varnholt
