#include "game/pve/stages/spawning/magma_line_spawner.h"

#include "game/battle/battle_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/slimes/magma_slime.h"
#include "game/pve/level_design.h"
#include "game/pve/stages/campaign_custom_data_monster.h"

namespace Varnholt {

bool MagmaLineSpawner::ValidateMap(const std::string& nameGroup) const {
  if (spawnReference.IsEmpty()) LogError("[Survival] " + nameGroup + " Spawn missing point: " + node->name);
  return !spawnReference.IsEmpty();
}

SpawnGroupDto MagmaLineSpawner::ToSpawnDto() const {
  SpawnGroupDto record = BaseSpawnGroup::ToSpawnDto();
  record.numSpawn = 1;
  return record;
}

Task<> MagmaLineSpawner::Begin() {
  isDoneInit = true;
  co_await Until([this] { return !IsAlive() || BattleController::IsGamePlaying(); });  // the design has had its say
  if (!IsAlive()) co_return;
  const Ref<Node> unit = co_await EnemySpawner::instance->EnqueueSpawnRequest(spawnReference.Key());
  if (!IsAlive() || BattleController::IsNewEndGame())
    co_return EnemySpawner::instance->DespawnEnemy(spawnReference.Key(), *unit);
  BaseMonster& slime = *unit->Get<BaseMonster>();
  slime.InitOnSpawn(node->Position(), Quat(1, 0, 0, 0));
  std::optional<CharacterStasConfig> stats = CampaignCustomDataMonster::StatsToSpawnWith(slime.id, level);
  if (stats && expDrop != -1) stats->expDrop = float(expDrop);
  slime.Init(false, level, nullptr, nullptr, &BattleController::ListHeroesAll(), true, stats ? &*stats : nullptr);
  const Vec3 half = (axis == LineAxis::X ? Vec3(1, 0, 0) : Vec3(0, 0, 1)) * (lineLength / 2);
  if (auto* magma = unit->Get<MagmaSlime>()) magma->SetPointMove(node->Position() - half, node->Position() + half);
  BattleController::instance->AddUnitToList(unit->name);
}

}  // namespace Varnholt
