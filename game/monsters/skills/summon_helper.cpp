/*
 * Raises minions from the enemy pool, on a ring or one alone. The ring functions turn a centre and
 * a radius into points on the ground and call Raise for one after the other; a lone minion takes
 * the same last step. Whoever calls Raise must ask Knows first, because Raise looks the id up
 * without a check. Taking a body from the pool waits, so Raise asks both before and after it
 * whether the stage is over.
 */
#include "game/monsters/skills/summon_helper.h"

#include "engine/base/log.h"
#include "game/battle/battle_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/helpers/vn_utils.h"
#include "game/monsters/base_monster.h"
#include "game/pve/stages/campaign_custom_data_monster.h"

namespace Varnholt {

constexpr float minionGroundWithin = 100;

std::vector<Vec3> SummonHelper::ListPointsAroundTarget(Vec3 target, float radius, int numPoint) {
  std::vector<Vec3> points;
  numPoint = std::min(numPoint, mostInRing);
  for (int i = 1; i <= numPoint; ++i) {
    // With four points the angles are 90, 180, 270 and 360 degrees: the last stands where 0 would,
    // so no place is taken twice.
    const float angle = 2 * pi * float(i) / float(numPoint);
    points.push_back(Flat(target) + Vec3(std::cos(angle), 0, std::sin(angle)) * radius);
  }
  return points;
}

std::vector<Vec3> SummonHelper::GetSpawnablePoints(Vec3 position, int amount, float radius) {
  std::vector<Vec3> points;
  // A point without ground near enough is left out, so fewer minions may come than were asked for.
  for (Vec3 point : ListPointsAroundTarget(position, radius, amount))
    if (std::optional<Vec3> ground = NearestGround(point, minionGroundWithin)) points.push_back(*ground);
  return points;
}

void SummonHelper::FakeSpawnVfx(Vec3 position) const { VFXPoolManager::SpawnVFXSafe(sumonVFX, position); }

Task<SummonHelper::Minions> SummonHelper::SummonMinion(Vec3 position, int id, int level, int amount, float radius,
                                                       OnDie onDie) {
  return SummonMinion(position, position, id, level, amount, radius, std::move(onDie));
}

Task<SummonHelper::Minions> SummonHelper::SummonMinion(Vec3 castPosition, Vec3 position, int id, int level, int amount,
                                                       float radius, OnDie onDie) {
  // This function is no coroutine itself, so the effect is spawned at the call, before anything
  // waits.
  VFXPoolManager::SpawnVFXSafe(buffVFX, castPosition);
  return InitMinion(position, id, level, amount, radius, std::move(onDie));
}

Task<SummonHelper::Minions> SummonHelper::InitMinion(Vec3 position, int id, int level, int amount, float radius,
                                                     OnDie onDie) {
  Minions minions;
  if (!Knows(id)) co_return minions;
  for (Vec3 point : GetSpawnablePoints(position, amount, radius)) {
    Ref<BaseMonster> minion = co_await Raise(point, id, level, onDie);
    // Nothing comes back once the stage is over or this helper is gone, so the rest of the ring is
    // given up. Those already raised are still returned.
    if (!minion) break;
    minions.push_back(minion);
  }
  co_return minions;
}

Task<Ref<BaseMonster>> SummonHelper::SummonSingleMinion(Vec3 position, int id, int level, OnDie onDie) {
  // The place is settled first, so that the effect and the minion share it.
  position = VNUtils::SampleNavMeshPosition(position, minionGroundWithin);
  VFXPoolManager::SpawnVFXSafe(buffVFX, position);
  if (!Knows(id)) co_return nullptr;
  co_return co_await Raise(position, id, level, std::move(onDie));
}

bool SummonHelper::Knows(int id) const {
  if (dictEnemySpawn.Find(id)) return true;
  LogError("No minion has the id " + std::to_string(id) + ": add it to the SummonHelper's dictEnemySpawn");
  return false;
}

Task<Ref<BaseMonster>> SummonHelper::Raise(Vec3 position, int id, int level, OnDie onDie) {
  // Asked again after the wait, as the battle may end, or this helper or the spawner go, while the
  // body is being fetched.
  const auto isOver = [this] {
    return !IsAlive() || !EnemySpawner::instance || BattleController::IsNewEndGame() || BattleController::IsDecided();
  };
  if (isOver()) co_return nullptr;
  FakeSpawnVfx(position);
  // A copy, so that the body can be given back under its key even if this helper has gone during
  // the wait.
  const std::string key = dictEnemySpawn.Find(id)->Key();
  Node* body = co_await EnemySpawner::instance->SpawnEnemy(key, true);
  if (isOver()) {
    if (EnemySpawner::instance) EnemySpawner::instance->DespawnEnemy(key, *body);
    co_return nullptr;
  }
  auto* minion = body->Get<BaseMonster>();
  minion->InitOnSpawn(position, Quat(1, 0, 0, 0));
  const auto stats = CampaignCustomDataMonster::StatsToSpawnWith(id, level);
  minion->Init(false, level, nullptr, std::move(onDie), &BattleController::ListHeroesAll(), true,
               stats ? &*stats : nullptr);
  co_return minion;
}

}  // namespace Varnholt
