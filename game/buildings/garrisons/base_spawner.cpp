/*
 * Sends out units and keeps the list of those that live. SendUnit waits for a copy from the pools,
 * places it and passes it to SetUp, which initialises it and enters it in the list. A unit leaves
 * the list through its removal callback, or when LivingUnits next counts.
 */
#include "game/buildings/garrisons/base_spawner.h"

#include "engine/base/log.h"
#include "game/battle/battle_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/pve/stages/campaign_custom_data_monster.h"

namespace Varnholt {

void BaseSpawner::InitOnSpawn(Vec3 position, Quat rotation) {
  listMonster.clear();
  BaseBuilding::InitOnSpawn(position, rotation);
}

void BaseSpawner::ApplyBuildingStats(const BuildingConfig& config) {
  BaseBuilding::ApplyBuildingStats(config);
  spawnerConfig->Take(config);
}

// Counting also tidies the list. A unit that now has another spawner no longer belongs to this
// house, even if it is active.
int BaseSpawner::LivingUnits() {
  std::erase_if(listMonster, [this](const Ref<BaseMonster>& unit) {
    return !unit || !unit->node->IsActive() || unit->spawner.Get() != this;  // it has gone without dying
  });
  return int(listMonster.size());
}

Task<> BaseSpawner::SendUnit(std::string key, Vec3 place) {
  const Ref<EnemySpawner> pools = EnemySpawner::instance;
  if (key.empty() || !pools) co_return;
  const auto life = node->LifeNumber();
  Node* copy = co_await pools->EnqueueSpawnRequest(key);
  auto* unit = copy->Get<BaseMonster>();
  if (!unit) LogError(key + " is no monster");
  // The house may fall or the battle end during the wait. The life number also catches a house
  // that fell and was spawned again, which would look alive. The unused copy goes back to its
  // pool.
  if (!unit || !IsAlive() || IsDead() || node->LifeNumber() != life || BattleController::IsNewEndGame())
    co_return pools->DespawnEnemy(key, *copy);
  unit->InitOnSpawn(place, Quat(1, 0, 0, 0));
  SetUp(*unit);
}

std::optional<CharacterStasConfig> BaseSpawner::StatsOf(const BaseMonster& unit) const {
  return CampaignCustomDataMonster::StatsToSpawnWith(unit.id, level);
}

void BaseSpawner::SetUp(BaseMonster& unit) {
  const std::optional<CharacterStasConfig> stats = StatsOf(unit);
  const bool follows = DoUnitsFollow();
  // Holds a Ref instead of this, since a unit can outlive its house.
  auto onRemove = [house = Ref<BaseSpawner>(this)](BaseMonster& dead) {
    if (house) house->OnMonsterDead(dead);
  };
  // The stats are a local of this method, so the pointer is good only during Init.
  unit.Init(false, buildingConfig.level, this, onRemove, follows ? &BattleController::ListHeroesAll() : nullptr,
            follows, stats ? &*stats : nullptr);
  OnUnitSent(unit);
  listMonster.push_back(&unit);
  ++totalSpawn;
  if (BattleController::instance) BattleController::instance->AddUnitToList(unit.node->name);
}

}  // namespace Varnholt
