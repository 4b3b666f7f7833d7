/*
 * Sends a group of monsters and buildings into the battle, as the map has it or as a battle design
 * changes it, and reports when all are gone. Prepare makes points from the patches, builds the
 * lists and waits for the models; FromSpawnDto replaces points, weights and guaranteed units and
 * builds the lists anew. Spawn starts a routine per unit, and death, destruction or a failed spawn
 * lead to CountGone. The group is cleared when tally.gone meets tally.all, so the total must be
 * settled before Spawn.
 */
#include "game/pve/stages/spawning/spawn_group.h"

#include "engine/navigation/navigation.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/data/service_container.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/states/monster_states.h"
#include "game/pve/pve_manager.h"
#include "game/pve/stages/campaign_custom_data_monster.h"
#include "game/pve/stages/pieces/campaign_land.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"

namespace Varnholt {

constexpr float huddleSpacing = 0.75f, huddleTurn = 137.5f;  // metres and degrees: as seeds lie in a sunflower
constexpr float farthestGround = 2000;                       // metres from a point

// ---- getting ready

Task<> SpawnGroup::Prepare() {
  // Appends to spawnPoints. A design replaces that list, so if it were applied before this, the
  // patches would come on top of its points.
  for (const SpawnPatch& patch : patches) AddPoints(patch);
  BuildLists();

  std::vector<Load<Node>> loads;
  InSceneAssetManager& assets = *InSceneAssetManager::Instance();
  for (const SpawnEntry& entry : spawnEntries) loads.push_back(assets.LoadAssetHandle(entry.reference));
  for (const GuaranteedSpawnEntry& entry : guaranteedSpawnEntries)
    loads.push_back(assets.LoadAssetHandle(entry.reference));
  for (const Load<Node>& load : loads) co_await load;
  if (!IsAlive()) co_return;
  isDoneInit = true;
  StartRoutine(ListenForEnd());
}

// Runs again after a design has changed the group, so it has to start from a clean weighted list,
// or each key would be in it twice.
void SpawnGroup::BuildLists() {
  if (spawnEntries.empty()) spawnPoints.clear();
  // One unit per point and one per guaranteed entry: 6 points and 1 entry make 7.
  tally.all = int(spawnPoints.size() + guaranteedSpawnEntries.size());
  _loadedPrefabs.Clear();
  for (const SpawnEntry& entry : spawnEntries) _loadedPrefabs.AddElement(entry.reference.Key(), entry.weight);
}

void SpawnGroup::AddPoints(const SpawnPatch& patch) {
  for (int i = 0; i < patch.count; ++i) {
    const bool isRing = patch.ring > 0;
    // A ring of 6 steps by 60 degrees; a huddle turns on by the same angle whatever its count.
    const float side = float(i) * (isRing ? 360.0f / float(patch.count) : huddleTurn);
    // Growing with the root keeps the spacing even: point 0 lies 0.53 m out, point 4 1.59 m.
    const float distance = isRing ? patch.ring : huddleSpacing * std::sqrt(float(i) + 0.5f);
    Node* point = NewNode("Point", node);
    point->SetLocalPosition(Vec3(patch.at.x, 0, patch.at.y) + TurnAbout(up, side) * forward * distance);
    // The added side turns a ring's units towards its middle.
    point->SetLocalDegrees({0, 180 + (isRing ? side : 0), 0});
    spawnPoints.push_back(point);
  }
}

Routine SpawnGroup::ListenForEnd() {
  // An EndGame sent before the battle is playing is therefore not heard.
  co_await Until(BattleController::IsGamePlaying);
  EventDispatcher::RegisterListener(EventID::EndGame, this, &SpawnGroup::CallEndGame);
}

// What the weights lead one to expect, not what will be drawn: weights 1 and 2 over 10 points give
// 3 and 6, as fractions are cut off. Guaranteed units are left out.
Map<std::string, int> SpawnGroup::GetDictMonsterSizes() const {
  Map<std::string, int> sizes;
  for (const WeightedArray::Element& element : _loadedPrefabs.Elements())
    if (element.weight > 0)
      sizes[element.id] = int(element.weight * float(spawnPoints.size()) / _loadedPrefabs.SumWeight());
  return sizes;
}

bool SpawnGroup::ValidateMap(const std::string& nameGroup) const { return CheckPoints(spawnPoints, nameGroup); }

// ---- the battle design

std::vector<CacheRefRpgData> SpawnGroup::GetCollectData() const {
  std::vector<CacheRefRpgData> units;
  for (const SpawnEntry& entry : spawnEntries) units.push_back({entry.reference, level});
  for (const GuaranteedSpawnEntry& entry : guaranteedSpawnEntries) units.push_back({entry.reference, level});
  return units;
}

SpawnGroupDto SpawnGroup::ToSpawnDto() const {
  auto idOf = [](const AssetId<Node>& reference) { return CharacterIdOf(GetAsset<Node>(reference.Key())); };
  SpawnGroupDto record = BaseSpawnGroup::ToSpawnDto();
  // Only positions are recorded, so the way a point faces has to come from the map again.
  for (const Ref<Node>& point : spawnPoints) record.spawnPoints.emplace_back(point->Position());
  for (const SpawnEntry& entry : spawnEntries) record.spawnEntries.push_back({idOf(entry.reference), entry.weight});
  // A missing point is written as the origin and a missing config as empty text, which
  // RedesignGuaranteed takes as no change.
  for (const GuaranteedSpawnEntry& entry : guaranteedSpawnEntries)
    record.guaranteedSpawnEntries.push_back({idOf(entry.reference), entry.hasMultiplePhases,
                                             entry.bossPhasesConfigJson ? entry.bossPhasesConfigJson->text : "",
                                             SerializedVector3(entry.point ? entry.point->Position() : Vec3(0))});
  return record;
}

/// Several sizes of a slime are one character: the entry in the same place comes first.
static auto FindDesigned(const auto& designed, size_t place, int characterId) {
  // With a big and a small slime of the same id, a search by id alone would give the small one, in
  // place 1, the weight of the big one in place 0.
  if (place < designed.size() && designed[place].characterId == characterId)
    return designed.begin() + std::ptrdiff_t(place);
  return std::ranges::find(designed, characterId, [](const auto& entry) { return entry.characterId; });
}

void SpawnGroup::FromSpawnDto(const SpawnGroupDto& record, const CharacterIds& ids) {
  BaseSpawnGroup::FromSpawnDto(record, ids);
  for (size_t i = 0; i < spawnEntries.size(); ++i) {
    const auto found = FindDesigned(record.spawnEntries, i, ids.Get(spawnEntries[i].reference.Key()));
    // An entry that the design does not name keeps its weight.
    if (found != record.spawnEntries.end()) spawnEntries[i].weight = found->weight;
  }
  MovePoints(record);
  RedesignGuaranteed(record, ids);
  // Comes last, because it counts the points and guaranteed entries and reads the weights that the
  // steps above have changed.
  BuildLists();
}

/// A point of its own: the authored one may be any object of the map.
static Node* NewSpawnPoint(Node& group, Vec3 place, const Ref<Node>& replaced) {
  Node* point = NewNode("Point", &group);
  // Takes the rotation of the point it replaces, or the group's if there was none.
  point->SetPlace(place, replaced ? replaced->Rotation() : group.Rotation());
  return point;
}

void SpawnGroup::MovePoints(const SpawnGroupDto& record) {
  // With 3 authored points and 5 designed ones, the first three keep their rotations and the two
  // new, empty ones take the group's.
  spawnPoints.resize(record.spawnPoints.size());
  for (size_t i = 0; i < spawnPoints.size(); ++i)
    spawnPoints[i] = NewSpawnPoint(*node, record.spawnPoints[i], spawnPoints[i]);
}

void SpawnGroup::RedesignGuaranteed(const SpawnGroupDto& record, const CharacterIds& ids) {
  const std::vector<GuaranteedSpawnEntryDto>& designed = record.guaranteedSpawnEntries;
  // A design can drop guaranteed units from the end but not add any: 2 authored and 1 designed
  // leave 1, 1 authored and 3 designed also leave 1.
  guaranteedSpawnEntries.resize(std::min(guaranteedSpawnEntries.size(), designed.size()));
  for (size_t i = 0; i < guaranteedSpawnEntries.size(); ++i) {
    GuaranteedSpawnEntry& entry = guaranteedSpawnEntries[i];
    const auto found = FindDesigned(designed, i, ids.Get(entry.reference.Key()));
    // An entry not found keeps its authored point and phases.
    if (found == designed.end()) continue;
    entry.hasMultiplePhases = found->hasMultiplePhases;
    entry.point = NewSpawnPoint(*node, found->spawnPoint, entry.point);
    if (!found->bossPhasesConfigJson.empty()) entry.bossPhasesConfigJson = TextAsset::From(found->bossPhasesConfigJson);
  }
}

// ---- coming

void SpawnGroup::Spawn() {
  if (!SpawnGroupManager::MaySpawn()) return;
  // No unit would come whose end could call CountGone.
  if (tally.all == 0) return ReportCleared();  // the battle design has left it nobody
  for (const GuaranteedSpawnEntry& entry : guaranteedSpawnEntries)
    StartRoutine(SpawnUnit(entry.point, entry.reference.Key(), guaranteedSpawnPointDelay,
                           entry.hasMultiplePhases ? entry.bossPhasesConfigJson : nullptr));
  // Each point draws for itself, so the mix differs from one time to the next.
  for (const Ref<Node>& point : spawnPoints)
    StartRoutine(SpawnUnit(point, _loadedPrefabs.GetRandomItem().value_or(""), spawnPointDelay, nullptr));
}

Routine SpawnGroup::SpawnUnit(Ref<Node> point, std::string key, float delay, Ref<TextAsset> config) {
  co_await Seconds(delay);
  // Falls back to the point itself when there is no ground within reach.
  const Vec3 place = NearestGround(point->Position(), farthestGround).value_or(point->Position());
  _spawnGroupManager->ShowIndicator(place);
  co_await Seconds(SpawnGroupManager::delayBeforeSpawn);
  // The two waits may have outlasted the right to spawn.
  if (!SpawnGroupManager::MaySpawn()) co_return;

  Node* unit = nullptr;
  try {
    // A cancelled request stays silent and any other failure is logged; either way unit remains
    // null and is counted below.
    unit = co_await EnemySpawner::instance->SpawnEnemy(key, true);
  } catch (const Cancelled&) {
  } catch (...) {
    LogError("while " + key + " was spawned", std::current_exception());
  }
  // Counts failures too, so that come keeps pace with gone.
  ++tally.come;
  const Quat rotation = useRotation ? point->Rotation() : Quat(1, 0, 0, 0);
  if (auto* monster = unit ? unit->Get<BaseMonster>() : nullptr) {
    monster->InitOnSpawn(place, rotation);
    SetUp(*monster);
    if (config) monster->LoadOverrideConfig(*config);
  } else if (auto* building = unit ? unit->Get<BaseBuilding>() : nullptr) {
    building->InitOnSpawn(place, rotation);
    SetUp(*building);
  } else {
    if (unit) LogError(key + " is neither monster nor building");
    CountGone();  // or the stage could never be cleared
  }
}

void SpawnGroup::SetUp(BaseBuilding& building) {
  const int id = building.buildingId ? building.buildingId : building.id;  // where its last life has left it
  // The campaign's own numbers come first; the catalogue, at its nearest level, is asked only when
  // there are none.
  const BuildingConfig* shared = CampaignCustomDataMonster::GetBuildingStatsConfig(id, level);
  if (!shared && ServiceContainer::instance)
    if (const BuildingDataEntry* entry = ServiceContainer::instance->GetEntryById(id))
      shared = entry->NearestLevel(level);
  // Registered before the check below, so a building without a config still counts when it is
  // destroyed.
  building.AddDestroyListener(this, &SpawnGroup::OnBuildingDestroy);
  if (!shared) return LogError(building.node->name + " is not in the catalogue");
  // A copy, since writing the drop into the shared config would change it for other buildings too.
  BuildingConfig own = *shared;
  if (expDrop != -1) own.expDrop = float(expDrop);
  building.Init(id, 0, level, &own);
  auto* home = dynamic_cast<IAttachMonsters*>(&building);
  if (!home) return;
  // Monsters attached to the building get stats for their own id at the group's level; one without
  // stats keeps what it has.
  for (BaseCharacterController* resident : home->AttachMonsters()) {
    auto* controller = resident->Get<MonsterStasController>();
    const auto stats = CampaignCustomDataMonster::StatsToSpawnWith(resident->id, level);
    if (controller && stats) controller->bossRaidConfig = *stats;
  }
}

void SpawnGroup::SetUp(BaseMonster& monster) {
  std::optional<CharacterStasConfig> stats = CampaignCustomDataMonster::StatsToSpawnWith(monster.id, level);
  // -1 leaves the drop of the stats, while 0 is a real value and means none.
  if (stats && expDrop != -1) stats->expDrop = float(expDrop);

  const Ref<CampaignLand>& land = _spawnGroupManager->Land;
  if (land) _spawnGroupManager->AddMonster(monster);
  const bool follows = !land || land->IsActiveRpg();
  // Holds a Ref, because the monster may die after CallEndGame has destroyed the group.
  auto onRemove = [group = Ref<SpawnGroup>(this)](BaseMonster& dead) {
    if (group) group->OnMonsterDeath(dead);
  };
  const bool marches = BattleController::instance->isInDefender;
  // In an active land it knows the heroes even when it marches. Without a land a marching monster
  // follows but is given no heroes, and in a land not yet active it gets neither.
  const bool knowsHeroes = follows && (land || !marches);
  monster.Init(false, level, nullptr, onRemove, knowsHeroes ? &BattleController::ListHeroesAll() : nullptr, follows,
               stats ? &*stats : nullptr);
  // After Init, so that the march is the state it is left in.
  if (marches) monster.ChangeState(monster.forwardDefenderState.Get());
  if (_spawnGroupManager->alwaysChase || PVEManager::IsMapType(CampaignMapType::Survival)) monster.SetAlwaysChase();
}

// ---- going

void SpawnGroup::OnMonsterDeath(BaseMonster& monster) {
  // Taken off the manager's list first, as CountGone may make the manager check for the end.
  _spawnGroupManager->RemoveMonster(monster);
  CountGone();
}

void SpawnGroup::CountGone() {
  // Equality lets this happen once, at the last unit.
  if (++tally.gone == tally.all) ReportCleared();
}

void SpawnGroup::ReportCleared() {
  // Emptied before it is called, so the next group can't be started twice.
  if (auto once = std::exchange(onGroupCleared, nullptr)) once(spawnDelay);
  // Asked even when StopSpawn has taken the callback away.
  _spawnGroupManager->CheckEndSpawn();
}

void SpawnGroup::StopSpawn() {
  // Units still waiting to come are dropped and never reach the tally.
  StopAllRoutines();
  onGroupCleared = nullptr;
}

void SpawnGroup::CallEndGame() {
  StopSpawn();
  // The points made here are children of the node and go with it.
  Destroy(node);
}

}  // namespace Varnholt
