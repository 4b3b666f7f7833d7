/*
 * Brings units for groups that belong to the map. Derived classes wait for FightBegins, then call
 * Bring, which fetches a unit, sets its stats and targets and enters it in the battle's list.
 */
#include "game/pve/stages/spawning/hazard_group.h"

#include "game/battle/battle_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/monsters/base_monster.h"
#include "game/pve/stages/campaign_custom_data_monster.h"

namespace Varnholt {

bool HazardGroup::ValidateMap(const std::string& nameGroup) const {
  return CheckPoints(!spawnReference.IsEmpty(), nameGroup);
}

Task<bool> HazardGroup::FightBegins() {
  // Also ends when the group is gone, or the wait would have no end; hence the answer.
  co_await Until([this] { return !IsAlive() || BattleController::IsGamePlaying(); });
  co_return IsAlive();
}

Task<BaseMonster*> HazardGroup::Bring(Vec3 place, std::function<void(BaseMonster&)> onRemove) {
  const Ref<Node> unit = co_await EnemySpawner::instance->EnqueueSpawnRequest(spawnReference.Key());
  // The stage may end while the request waits. The unit then goes back under the same key, and the
  // caller must cope with null.
  if (!IsAlive() || BattleController::IsNewEndGame()) {
    EnemySpawner::instance->DespawnEnemy(spawnReference.Key(), *unit);
    co_return nullptr;
  }
  BaseMonster& monster = *unit->Get<BaseMonster>();
  monster.InitOnSpawn(place, node->Rotation());
  std::optional<CharacterStasConfig> stats = CampaignCustomDataMonster::StatsToSpawnWith(monster.id, level);
  if (stats && expDrop != -1) stats->expDrop = float(expDrop);
  monster.Init(false, level, nullptr, std::move(onRemove), &BattleController::ListHeroesAll(), true,
               stats ? &*stats : nullptr);
  BattleController::instance->AddUnitToList(unit->name);
  co_return &monster;
}

}  // namespace Varnholt
