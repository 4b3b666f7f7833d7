/*
 * Sends out units in waves while the building is enabled in a battle. SendWaves is the loop: it
 * waits for the fight, works out how many units to send, and calls SendUnit for each, which may
 * let a trail fly first. SpawnEntity then takes a unit from the pool, and SetUp gives it stats,
 * heroes to follow and a callback for its death. listMonster ties this together: SetUp adds to it,
 * deaths and LivingUnits take out of it, and its size limits the later waves.
 */
#include "game/buildings/spawner.h"

#include "engine/base/log.h"
#include "engine/particles/particles.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/spawner_vfx_trail.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/home/tutorial/tut_in_home_manager.h"
#include "game/map/pvp_map_manager.h"
#include "game/pve/stages/campaign_custom_data_monster.h"

namespace Varnholt {

namespace {

// Seconds, so that neighbours don't keep step.
constexpr float shortestPause = 0.1f, longestUnitPause = 0.3f, longestWavePause = 0.5f;

// A PvP map is only waited for where there is one. In the battle tutorial units hold back until
// the step "Battle" is above 0.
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
  // Puts the whole SpawnerLife part back to its defaults before the base sets up, so that nothing
  // of an earlier life carries over.
  SpawnerLife::operator=({});
  BaseBuilding::InitOnSpawn(position, rotation);
}

void Spawner::ApplyBuildingStats(const BuildingConfig& config) {
  BaseBuilding::ApplyBuildingStats(config);
  spawnerConfig->Take(config);
  if (!config.unitSpawns.IsEmpty()) monsterSpawnRateConfig.SetupRemote(config.unitSpawns);
}

Task<Map<std::string, int>> Spawner::GetDictMonsterSizes() {
  Map<std::string, int> sizes = monsterSpawnRateConfig.GetDictRateSpawn();
  int total = 0;
  for (const auto& [key, weight] : sizes) total += weight;
  // Shares maxCreep out by weight and rounds down: 10 with weights 1 and 3 gives 2 and 7, so the
  // sum can fall short. A total of 0 gives 0 instead of a division by zero.
  for (auto& [key, size] : sizes) size = total == 0 ? 0 : spawnerConfig->maxCreep * size / total;
  co_return sizes;
}

// ---- waves

int Spawner::LivingUnits() {
  std::erase_if(listMonster, [this](const Ref<BaseMonster>& unit) {
    return !unit || !unit->node->IsActive() || unit->spawner.Get() != this;  // it has gone without dying
  });
  return int(listMonster.size());
}

Routine Spawner::SendWaves() {
  for (;;) {
    co_await Seconds(engineRandom.Float(shortestPause, longestWavePause));
    // Ends the loop instead of waiting in it; OnEnable starts a new one.
    if (isPause || !isSpawnInTut) co_return;
    co_await Until(IsTimeForUnits);
    // The first wave ignores the limit. Later, with countSpawn 3, maxCreep 5 and 4 alive, 1 is
    // sent; 0 or less sends none.
    const int count = std::exchange(isFirstWave, false)
                          ? numMonsterSpawnAtStart
                          : std::min(spawnerConfig->countSpawn, spawnerConfig->maxCreep - LivingUnits());
    for (int i = 0; i < count; ++i) {
      SendUnit();
      co_await Seconds(engineRandom.Float(shortestPause, longestUnitPause));
    }
    if (spawnVFX) spawnVFX->Play();
    co_await Until([this] { return LivingUnits() < spawnerConfig->maxCreep; });
    co_await Seconds(spawnerConfig->spawnInterval + engineRandom.Float(shortestPause, longestUnitPause));
  }
}

void Spawner::SendUnit() {
  const Vec3 place = GetSpawnPosition();
  if (hasSpawnVFX)
    SpawnEntityByVFX(place, [this, place] { SpawnEntity(place); });
  else
    SpawnEntity(place);
}

void Spawner::SpawnEntityByVFX(Vec3 target, std::function<void()> onComplete) {
  if (freefireVFX) ShowAnew(*freefireVFX);
  auto free = std::ranges::find_if(trailsPool, [](const auto& trail) { return !trail->node->ActiveSelf(); });
  if (free == trailsPool.end()) return;
  (*free)->node->SetActive(true);
  (*free)->StartFly(target, std::move(onComplete));
}

// ---- one unit

Task<> Spawner::SpawnEntity(Vec3 position) {
  const std::string key = buildingConfig.GetRandomUnitSpawnId(monsterSpawnRateConfig.GetDictRateSpawn());
  const Ref<EnemySpawner> pools = EnemySpawner::instance;
  if (key.empty() || !pools) co_return;
  // The request may take a while, and the house can fall or begin a new life meanwhile. A unit
  // asked for by the earlier life goes back to the pool.
  const auto life = node->LifeNumber();
  Node* copy = co_await pools->EnqueueSpawnRequest(key);
  auto* unit = copy->Get<BaseMonster>();
  if (!unit) LogError(key + " is no monster");
  if (!unit || !IsAlive() || IsDead() || node->LifeNumber() != life || BattleController::IsNewEndGame())
    co_return pools->DespawnEnemy(key, *copy);
  unit->InitOnSpawn(position, Quat(1, 0, 0, 0));
  SetUp(*unit);
}

// Data of the stage wins. Without it the campaign goes by the unit's own id and other modes by
// idSpawn; -1 means no stats, for which SetUp passes null.
std::optional<CharacterStasConfig> Spawner::StatsOf(const BaseMonster& unit) const {
  if (auto ofStage = CampaignCustomDataMonster::GetCharacterStatsConfig(unit.id, level)) return ofStage;
  const int character = BattleController::IsMode(BattleMode::Campaign) ? unit.id : spawnRandom ? -1 : idSpawn;
  if (character == -1 || !HeroCollectionDB::instance) return std::nullopt;
  return HeroCollectionDB::instance->GetHeroStatsConfig(character, level);
}

void Spawner::SetUp(BaseMonster& unit) {
  const std::optional<CharacterStasConfig> stats = StatsOf(unit);
  const bool follows = isForceFollowCharacter || !BattleController::IsMode(BattleMode::Campaign);
  // A unit can outlive its house, so the house is checked before its list is touched.
  auto onMonsterDead = [house = Ref<Spawner>(this)](BaseMonster& dead) {
    if (house) std::erase(house->listMonster, Ref(&dead));
  };
  unit.Init(false, buildingConfig.level, this, onMonsterDead, follows ? &BattleController::ListHeroesAll() : nullptr,
            follows, stats ? &*stats : nullptr);
  if (onSpawnDone) onSpawnDone(unit);
  listMonster.push_back(&unit);
  ++totalSpawn;
  if (BattleController::instance) BattleController::instance->AddUnitToList(unit.node->name);
}

// ---- to arms

void Spawner::FollowCharacter() {
  isForceFollowCharacter = true;
  // Walks over a copy, so that the loop holds even if a call changes listMonster.
  for (const Ref<BaseMonster>& unit : std::vector(listMonster))
    if (unit && unit->node->IsActive()) unit->ForceFollowCharacter();
}

void Spawner::Remove(bool isForce) {
  BaseBuilding::Remove(isForce);
  FollowCharacter();
}

}  // namespace Varnholt
