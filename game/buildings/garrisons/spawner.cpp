/*
 * Runs the waves of a house as one routine that OnEnable starts in a battle. Each round waits
 * until units may come, sends them one by one through SendNext, then waits for room under maxCreep
 * and for the interval. A unit appears at once or, if a trail is free, when that lands and calls
 * SpawnEntity. FollowCharacter sets a flag that DoUnitsFollow reads, so it counts for later units
 * too.
 */
#include "game/buildings/garrisons/spawner.h"

#include "engine/particles/particles.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/garrisons/spawner_vfx_trail.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/map/pvp_map_manager.h"

namespace Varnholt {

namespace {

// Seconds, so that neighbours don't keep step.
constexpr float shortestPause = 0.1f, longestUnitPause = 0.3f, longestWavePause = 0.5f;

// Polled before each wave, so none begins without a hero, on a PvP map that isn't initialized, or
// while the battle tutorial is still at step 0.
bool IsTimeForUnits() {
  if (!BattleController::IsGamePlaying() || BattleController::IsNewEndGame()) return false;
  if (PvPMapManager::Exists() && !PvPMapManager::Instance()->isInitialized) return false;
  if (BattleController::ListHeroesAll().empty()) return false;
  return !TutInHomeManager::IsInBattleTut() || PlayerPrefsData::GetFtueStep("Battle") > 0;
}

}  // namespace

void Spawner::OnEnable() {
  if (BattleController::instance) StartRoutine(SendWaves());
}

void Spawner::InitOnSpawn(Vec3 position, Quat rotation) {
  // A reused house starts over: its next wave counts as the first again, and its units no longer
  // follow by force.
  SpawnerLife::operator=({});
  BaseSpawner::InitOnSpawn(position, rotation);
}

void Spawner::ApplyBuildingStats(const BuildingConfig& config) {
  BaseSpawner::ApplyBuildingStats(config);
  if (!config.unitSpawns.IsEmpty()) monsterSpawnRateConfig.SetupRemote(config.unitSpawns);
}

Task<Map<std::string, int>> Spawner::GetDictMonsterSizes() {
  Map<std::string, int> sizes = monsterSpawnRateConfig.GetDictRateSpawn();
  int total = 0;
  for (const auto& [key, weight] : sizes) total += weight;
  // A share of maxCreep by weight, rounded down: with 20 and weights 3 and 1 it is 15 and 5, with
  // three equal weights 6 each. A total of 0 gives 0 instead of a division by zero.
  for (auto& [key, size] : sizes) size = total == 0 ? 0 : spawnerConfig->maxCreep * size / total;
  co_return sizes;
}

// ---- waves

Routine Spawner::SendWaves() {
  for (;;) {
    co_await Seconds(engineRandom.Float(shortestPause, longestWavePause));
    // Ends the routine rather than suspending it; a wave already under way is finished first.
    if (isPause || !isSpawnInTut) co_return;
    co_await Until(IsTimeForUnits);
    // With countSpawn 5, maxCreep 20 and 18 alive, 2 are sent. The first wave isn't held to
    // maxCreep, and a count of zero or less sends nobody.
    const int count = std::exchange(isFirstWave, false)
                          ? numMonsterSpawnAtStart
                          : std::min(spawnerConfig->countSpawn, spawnerConfig->maxCreep - LivingUnits());
    for (int i = 0; i < count; ++i) {
      SendNext();
      co_await Seconds(engineRandom.Float(shortestPause, longestUnitPause));
    }
    if (spawnVFX && count > 0) spawnVFX->Play();
    co_await Until([this] { return LivingUnits() < spawnerConfig->maxCreep; });
    co_await Seconds(spawnerConfig->spawnInterval + engineRandom.Float(shortestPause, longestUnitPause));
  }
}

/// Nobody is lost when more leave at once than the house has lights.
void Spawner::SendNext() {
  const Vec3 place = GetSpawnPosition();
  if (hasSpawnVFX && FreeTrail())
    SpawnEntityByVFX(place, [this, place] { SpawnEntity(place); });
  else
    SpawnEntity(place);
}

SpawnerVFXTrail* Spawner::FreeTrail() const {
  // A trail stays active for a second after landing, so it isn't free until then.
  auto free = std::ranges::find_if(trailsPool, [](const auto& trail) { return !trail->node->ActiveSelf(); });
  return free == trailsPool.end() ? nullptr : free->Get();
}

void Spawner::SpawnEntityByVFX(Vec3 target, std::function<void()> onComplete) {
  if (freefireVFX) ShowAnew(*freefireVFX);
  SpawnerVFXTrail* trail = FreeTrail();
  if (!trail) return;
  trail->node->SetActive(true);
  trail->StartFly(target, std::move(onComplete));
}

// ---- one unit

void Spawner::SpawnEntity(Vec3 position) {
  SendUnit(buildingConfig.GetRandomUnitSpawnId(monsterSpawnRateConfig.GetDictRateSpawn()), position);
}

std::optional<CharacterStasConfig> Spawner::StatsOf(const BaseMonster& unit) const {
  if (BattleController::IsMode(BattleMode::Campaign)) return BaseSpawner::StatsOf(unit);
  if (spawnRandom || idSpawn == -1 || !HeroCollectionDB::instance) return std::nullopt;
  return HeroCollectionDB::instance->GetHeroStatsConfig(idSpawn, level);
}

bool Spawner::DoUnitsFollow() const {
  return isForceFollowCharacter || !BattleController::IsMode(BattleMode::Campaign);
}

void Spawner::OnUnitSent(BaseMonster& unit) {
  if (onSpawnDone) onSpawnDone(unit);
}

// ---- to arms

void Spawner::FollowCharacter() {
  isForceFollowCharacter = true;
  // Goes through a copy, so the loop holds even if a unit's reaction changes the list.
  for (const Ref<BaseMonster>& unit : std::vector(Monsters()))
    if (unit && unit->node->IsActive()) unit->ForceFollowCharacter();
}

void Spawner::Remove(bool isForce) {
  BaseBuilding::Remove(isForce);
  FollowCharacter();
}

}  // namespace Varnholt
