/*
 * Sends one group of monsters into the battle and counts them out again. Prepare turns the patches
 * into points, fixes the total in tally.all and waits for the models; Spawn relies on all of that.
 * It then starts a routine per unit, which waits, marks the place, fetches the monster and sets it
 * up. Deaths and failed spawns both end in CountGone, which reports the group cleared once
 * tally.gone meets tally.all.
 */
#include "game/pve/stages/spawn_group.h"

#include "engine/navigation/navigation.h"
#include "game/battle/battle_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/monsters/base_monster.h"
#include "game/pve/pve_manager.h"
#include "game/pve/stages/campaign_land.h"
#include "game/pve/stages/spawn_group_manager.h"
#include "game/pve/stages/stand_in_stage.h"

namespace Varnholt {

constexpr float huddleSpacing = 0.75f, huddleTurn = 137.5f;  // metres and degrees: as seeds lie in a sunflower
constexpr float farthestGround = 30;                         // metres from a point

// ---- getting ready

Task<> SpawnGroup::Prepare() {
  for (const SpawnPatch& patch : patches) AddPoints(patch);
  // Without entries there is nothing to draw for a point, so only the guaranteed units may count
  // in the total.
  if (spawnEntries.empty()) spawnPoints.clear();
  tally.all = int(spawnPoints.size() + guaranteedSpawnEntries.size());

  std::vector<Load<Node>> loads;
  InSceneAssetManager& assets = *InSceneAssetManager::Instance();
  for (const SpawnEntry& entry : spawnEntries) {
    loads.push_back(assets.LoadAssetHandle(entry.reference));
    _loadedPrefabs.AddElement(entry.reference.Key(), entry.weight);
  }
  for (const GuaranteedSpawnEntry& entry : guaranteedSpawnEntries)
    loads.push_back(assets.LoadAssetHandle(entry.reference));
  for (const Load<Node>& load : loads) co_await load;
  // The group may have been destroyed during the waits.
  if (!IsAlive()) co_return;
  isDoneInit = true;
  StartRoutine(ListenForEnd());
}

void SpawnGroup::AddPoints(const SpawnPatch& patch) {
  for (int i = 0; i < patch.count; ++i) {
    const bool isRing = patch.ring > 0;
    // A ring of 4 puts its points at 0, 90, 180 and 270 degrees.
    const float side = float(i) * (isRing ? 360.0f / float(patch.count) : huddleTurn);
    // The root keeps a huddle equally dense as it grows: the first point lies 0.53 m from the
    // middle, the second 0.92 m.
    const float distance = isRing ? patch.ring : huddleSpacing * std::sqrt(float(i) + 0.5f);
    Node* point = NewNode("Point", node);
    point->SetLocalPosition(Vec3(patch.at.x, 0, patch.at.y) + TurnAbout(up, side) * forward * distance);
    // In a ring they look at its middle, in a huddle all the same way.
    point->SetLocalDegrees({0, 180 + (isRing ? side : 0), 0});
    spawnPoints.push_back(point);
  }
}

Routine SpawnGroup::ListenForEnd() {
  co_await Until(BattleController::IsGamePlaying);
  EventDispatcher::RegisterListener(EventID::EndGame, this, &SpawnGroup::CallEndGame);
}

// The expected share of each key, rounded down: weights 3 and 1 over 8 points give 6 and 2, over 5
// points 3 and 1. Guaranteed units are not in it.
Map<std::string, int> SpawnGroup::GetDictMonsterSizes() const {
  Map<std::string, int> sizes;
  for (const WeightedArray::Element& element : _loadedPrefabs.Elements())
    if (element.weight > 0)
      sizes[element.id] = int(element.weight * float(spawnPoints.size()) / _loadedPrefabs.SumWeight());
  return sizes;
}

// ---- coming

void SpawnGroup::Spawn() {
  if (!SpawnGroupManager::MaySpawn()) return;
  for (const GuaranteedSpawnEntry& entry : guaranteedSpawnEntries)
    StartRoutine(SpawnUnit(entry.point, entry.reference.Key(), guaranteedSpawnPointDelay,
                           entry.hasMultiplePhases ? entry.bossPhasesConfigJson : nullptr));
  for (const Ref<Node>& point : spawnPoints)
    StartRoutine(SpawnUnit(point, _loadedPrefabs.GetRandomItem().value_or(""), spawnPointDelay, nullptr));
}

Routine SpawnGroup::SpawnUnit(Ref<Node> point, std::string key, float delay, Ref<TextAsset> config) {
  co_await Seconds(delay);
  // Where no ground lies near enough, the point itself has to do.
  const Vec3 place = NearestGround(point->Position(), farthestGround).value_or(point->Position());
  _spawnGroupManager->ShowIndicator(place);
  co_await Seconds(SpawnGroupManager::delayBeforeSpawn);
  // Asked again, since the answer may have changed during the two waits.
  if (!SpawnGroupManager::MaySpawn()) co_return;

  BaseMonster* monster = nullptr;
  try {
    monster = (co_await EnemySpawner::instance->SpawnEnemy(key, true))->Get<BaseMonster>();
    if (!monster) LogError(key + " is no monster");
  } catch (const Cancelled&) {
  } catch (...) {
    LogError("while " + key + " was spawned", std::current_exception());
  }
  ++tally.come;
  if (!monster) co_return CountGone();  // or the stage could never be cleared
  monster->InitOnSpawn(place, useRotation ? point->Rotation() : Quat(1, 0, 0, 0));
  SetUp(*monster);
  if (config) monster->LoadOverrideConfig(*config);
}

void SpawnGroup::SetUp(BaseMonster& monster) {
  std::optional<CharacterStasConfig> stats;
  if (HeroCollectionDB::instance) stats = HeroCollectionDB::instance->GetHeroStatsConfig(monster.id, level);
  // Fit comes before the drop is written, so the group's own expDrop has the last word.
  if (const auto* standIn = node->GetInParents<StandInStage>(); standIn && stats) standIn->Fit(*stats);
  if (stats && expDrop != -1) stats->expDrop = float(expDrop);

  const Ref<CampaignLand>& land = _spawnGroupManager->Land;
  if (land) _spawnGroupManager->AddMonster(monster);
  // In a land that is not active yet, the monster gets no heroes and does not follow.
  const bool follows = !land || land->IsActiveRpg();
  // A monster may outlive its group, which CallEndGame destroys, so the callback holds a Ref and
  // asks it first.
  auto onRemove = [group = Ref<SpawnGroup>(this)](BaseMonster& dead) {
    if (group) group->OnMonsterDeath(dead);
  };
  monster.Init(false, level, nullptr, onRemove, follows ? &BattleController::ListHeroesAll() : nullptr, follows,
               stats ? &*stats : nullptr);
  if (_spawnGroupManager->alwaysChase || PVEManager::IsMapType(CampaignMapType::Survival)) monster.SetAlwaysChase();
}

// ---- going

void SpawnGroup::OnMonsterDeath(BaseMonster& monster) {
  _spawnGroupManager->RemoveMonster(monster);
  CountGone();
}

void SpawnGroup::CountGone() {
  if (++tally.gone != tally.all) return;
  // Emptied before the call, so it can't run twice even if the call leads back here.
  if (auto once = std::exchange(onGroupCleared, nullptr)) once(spawnDelay);
  _spawnGroupManager->CheckEndSpawn();
}

// Units still waiting in SpawnUnit no longer come, and no later death can start the next group.
void SpawnGroup::StopSpawn() {
  StopAllRoutines();
  onGroupCleared = nullptr;
}

void SpawnGroup::CallEndGame() {
  StopSpawn();
  Destroy(node);
}

}  // namespace Varnholt
