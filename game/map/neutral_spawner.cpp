/*
 * Loads the kinds of monsters that the castle's level allows and, after a countdown, sends them in
 * waves from the points around the module until the battle has a gate. Init starts loading and
 * countdown side by side. A weighted draw and a table of counts share the same keys: a monster is
 * counted before it is made and counted down by its removal callback. A kind at its limit leaves
 * the draw and comes back with the next death.
 */
#include "game/map/neutral_spawner.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/helpers/vn_utils.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/map/module.h"
#include "game/map/pvp_map_manager.h"
#include "game/pve/stages/campaign_custom_data_monster.h"
#include "game/pvp/pvp_mode_ui.h"

namespace Varnholt {

constexpr float neutralsLandWithin = 10;  // metres

void NeutralSpawner::OnStart() {
  EventDispatcher::RegisterListener(EventID::EndGame, this, &NeutralSpawner::CallEndGame);
}

void NeutralSpawner::CallEndGame() { Destroy(node); }

void NeutralSpawner::Init(float time) {
  timeBeforeAutoStart = time;
  // The level has to be known before LoadNeutrals filters by it; with no building it stays at 1.
  const auto& buildings = PvPMapManager::Instance()->allBuildings;
  if (!buildings.empty()) castleLevel = buildings.front()->level;
  LoadNeutrals();
  StartRoutine(IECountdownAutoStart());
}

// ---- who comes

Task<> NeutralSpawner::LoadNeutrals() {
  // The loop runs over a copy, since it is suspended at each load and the member may be gone by
  // then.
  for (NeutralSpawnEntry entry : std::vector(prefabs)) {
    if (entry.castleLevel > castleLevel) continue;
    const std::string key = entry.reference.Key();
    try {
      co_await EnemySpawner::instance->Register({{{key, entry.spawnLimit}}});
    } catch (const Cancelled&) {
      co_return;
    } catch (...) {
      LogError("No " + key + " comes", std::current_exception());
      continue;
    }
    if (!IsAlive()) co_return;
    _loadedNeutrals[key] = {entry.chance, 0, entry.spawnLimit};
    _ids.AddElement(key, entry.chance);
  }
}

void NeutralSpawner::SetSpawnPositions(const std::vector<Vec3>& positions) {
  const Vec3 middle = node->Position();
  // The dot product is 1 straight ahead, 0 to the side and -1 behind. With a threshold of 0.5, a
  // place 3 to the side and 4 ahead gives 0.8 and is dropped.
  std::ranges::copy_if(positions, std::back_inserter(_spawnPoints),
                       [&](Vec3 place) { return glm::dot(Normalized(place - middle), forward) <= dotThreshold; });
}

Vec3 NeutralSpawner::GetRandomMovePosition() {
  const BattleController::Squad& heroes = BattleController::ListHeroesAll();
  return heroes.empty() ? node->Position() : heroes[size_t(engineRandom.Below(int(heroes.size())))]->Position();
}

// ---- when

Routine NeutralSpawner::IECountdownAutoStart() {
  const auto warning = [] { return PvPMapManager::Exists() ? PvPMapManager::Instance()->UI() : nullptr; };
  co_await Until(warning);
  // The warning's time is taken off here and waited out below: of 180 seconds with a countdown of
  // 10, 170 pass before the warning.
  co_await Seconds(timeBeforeAutoStart - float(warning()->countdownTime));
  co_await Until(BattleController::IsGamePlaying);
  warning()->ToggleNeutralWarning(true);
  if (SoundManager::instance) SoundManager::instance->PlaySingleSound("Stage_Ambush.ogg");
  co_await Seconds(float(warning()->countdownTime));
  // StartSpawner may have been called during the waits.
  if (_hasStarted) co_return;
  SetSpawnPositions(node->GetInParents<Module>()->GetNeutralSpawnerPositions());
  StartSpawner();
}

void NeutralSpawner::StartSpawner() {
  // Only the first call starts the waves. The spawn points must be set by then, or SpawnNeutral
  // sends nobody.
  if (!std::exchange(_hasStarted, true)) StartRoutine(IEStartSpawner());
}

Routine NeutralSpawner::IEStartSpawner() {
  while (!BattleController::instance->hasGate) {
    co_await Until(BattleController::IsGamePlaying);  // nobody comes upon a squad that has fallen
    for (int i = 0; i < spawnAmount; ++i) SpawnNeutral();
    co_await Seconds(spawnDelay);
  }
}

// ---- one of them

void NeutralSpawner::SpawnNeutral() {
  const std::string key = _ids.GetRandomItem().value_or("");
  LoadedNeutralEntry* kind = _loadedNeutrals.Find(key);
  if (!kind || _spawnPoints.empty()) return;
  if (kind->count >= kind->limit)
    return Log(Format("[NeutralSpawner] Reached limit for unit {0} - count {1}/{2}.", {key, kind->count, kind->limit}));
  // Counting before the monster exists keeps several draws of one wave within the limit.
  if (++kind->count == kind->limit) _ids.Remove(key);
  SendNeutral(key);
}

Task<> NeutralSpawner::SendNeutral(std::string key) {
  Node* copy = co_await EnemySpawner::instance->SpawnEnemy(key, true);
  auto& monster = *copy->Get<BaseMonster>();
  const Vec3 place = _spawnPoints[size_t(engineRandom.Below(int(_spawnPoints.size())))];
  monster.InitOnSpawn(VNUtils::SampleNavMeshPosition(place, neutralsLandWithin), Quat(1, 0, 0, 0));
  const auto stats = CampaignCustomDataMonster::StatsToSpawnWith(monster.id, castleLevel);
  // The monster may outlive the spawner, so the callback holds a Ref and checks it.
  auto onRemove = [home = Ref<NeutralSpawner>(this), key](BaseMonster&) {
    if (home) home->OnMonsterDeath(key);
  };
  monster.Init(false, castleLevel, this, onRemove, &BattleController::ListHeroesAll(), true, stats ? &*stats : nullptr);
}

void NeutralSpawner::OnMonsterDeath(const std::string& key) {
  LoadedNeutralEntry& kind = _loadedNeutrals[key];
  // With a limit of 2, the death that takes the count from 2 to 1 puts the key back; the one from
  // 1 to 0 does not, as the key is already in the draw.
  if (kind.count-- == kind.limit) _ids.AddElement(key, kind.chance);
}

}  // namespace Varnholt
