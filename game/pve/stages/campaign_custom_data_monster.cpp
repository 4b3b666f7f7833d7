/*
 * Keeps the units of a campaign map and the stats that they fight with. CollectPlacedUnits lists
 * those that stand below the node, LoadLevelDesign changes, removes or adds units after a record,
 * and InitCustomMap starts the listed ones with the result, so they have to run in that order.
 * Units that are spawned during the fight get their stats through the static functions, which ask
 * the current map. Placed units are matched with a record by idx, spawned ones by id and level.
 */
#include "game/pve/stages/campaign_custom_data_monster.h"

#include "engine/format/number.h"
#include "engine/navigation/navigation.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/combat/pools/reusable.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/states/monster_states.h"
#include "game/pve/stages/pieces/campaign_land.h"
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

constexpr float newUnitGroundWithin = 2;  // metres: nobody could reach one that stands farther out

// ---- stats

static std::optional<CharacterStasConfig> TableStats(int id, int level) {
  if (!HeroCollectionDB::instance) return {};
  return HeroCollectionDB::instance->GetHeroStatsConfig(id, level);
}

static const BuildingConfig* CatalogueConfig(int id, int level) {
  return ServiceContainer::instance ? ServiceContainer::instance->GetBuildingConfigByIdAndLevel(id, level) : nullptr;
}

// A copy, so that Redesign can change health and damage for this map without touching the
// catalogue.
static std::optional<BuildingConfig> CopyOfCatalogueConfig(int id, int level) {
  const BuildingConfig* config = CatalogueConfig(id, level);
  return config ? std::optional(*config) : std::nullopt;
}

// The entry's own config counts only while isOverride is set. The pointer may lead into the entry
// itself, so it must not be kept across a change to the list that holds it.
static const BuildingConfig* ConfigOfEntry(const CustomBuildingConfig& entry) {
  if (entry.isOverride && entry.buildingConfig) return &*entry.buildingConfig;
  return CatalogueConfig(entry.buildingId, entry.level);
}

/// None when nobody has that id and level.
static auto* FindEntry(auto& entries, auto idField, int id, int level) {
  // Both must match exactly: an entry for level 3 does not serve a unit of level 4.
  const auto found = std::ranges::find_if(entries, [&](auto& one) { return one.*idField == id && one.level == level; });
  return found == entries.end() ? nullptr : &*found;
}

static const CampaignCustomDataMonster* UnitsOfCurrentMap() {
  const PVEGameState* state = BattleController::IsMode(BattleMode::Campaign) ? PVEGameState::Current() : nullptr;
  return state ? state->CustomDataMonster() : nullptr;
}

std::optional<CharacterStasConfig> CampaignCustomDataMonster::UsualStats(int characterId, int level) const {
  std::optional<CharacterStasConfig> stats = TableStats(characterId, level);
  // Changes only the copy returned here. With a healthRate of 1.5, a table hp of 200 becomes 300.
  if (stats) stats->hp *= healthRate, stats->dmg *= damageRate;
  return stats;
}

std::optional<CharacterStasConfig> CampaignCustomDataMonster::StatsOfEntry(
    const CustomCharacterStasConfig& entry) const {
  // Stats that override are taken as they are written, without the healthRate and damageRate of
  // the map.
  if (entry.isOverride && entry.characterStasConfig) return entry.characterStasConfig;
  return UsualStats(entry.characterId, entry.level);
}

std::optional<CharacterStasConfig> CampaignCustomDataMonster::GetCharacterStasConfig(int characterId, int level) const {
  const auto* entry = FindEntry(spawnMonsters, &CustomCharacterStasConfig::characterId, characterId, level);
  return entry ? StatsOfEntry(*entry) : UsualStats(characterId, level);
}

const BuildingConfig* CampaignCustomDataMonster::GetBuildingStasConfig(int buildingId, int level) const {
  const auto* entry = FindEntry(spawnBuildings, &CustomBuildingConfig::buildingId, buildingId, level);
  return entry ? ConfigOfEntry(*entry) : CatalogueConfig(buildingId, level);
}

std::optional<CharacterStasConfig> CampaignCustomDataMonster::GetCharacterStatsConfig(int characterId, int level) {
  const auto* units = UnitsOfCurrentMap();
  return units ? units->GetCharacterStasConfig(characterId, level) : std::nullopt;
}

const BuildingConfig* CampaignCustomDataMonster::GetBuildingStatsConfig(int buildingId, int level) {
  const auto* units = UnitsOfCurrentMap();
  return units ? units->GetBuildingStasConfig(buildingId, level) : nullptr;
}

// Outside a campaign map this falls back to the plain tables, where GetCharacterStatsConfig would
// give nothing.
std::optional<CharacterStasConfig> CampaignCustomDataMonster::StatsToSpawnWith(int characterId, int level) {
  return UnitsOfCurrentMap() ? GetCharacterStatsConfig(characterId, level) : TableStats(characterId, level);
}

// ---- who stands where

CampaignLand* CampaignCustomDataMonster::LoadLandInfo(Vec3 position) const {
  // Where lands overlap, the first in the list wins.
  for (const Ref<CampaignLand>& land : sceneLands)
    if (land && land->Contains(position)) return land.Get();
  return nullptr;
}

CampaignLand* CampaignCustomDataMonster::LandOf(const Node& unit) const {
  // The hierarchy goes before the position: a unit below a land belongs to it even when it stands
  // outside its bounds.
  auto* above = unit.GetInParents<CampaignLand>();
  return above ? above : LoadLandInfo(unit.Position());
}

/// None when the list has it already.
template <class Entry, class Unit>
static Entry* ListPlaced(std::vector<Entry>& entries, Unit* unit) {
  int idx = 0;
  for (const Entry& entry : entries) {
    if (entry.sceneObj == unit) return nullptr;
    // One more than the highest idx so far, not the number of entries: after 0, 1 and 4 comes 5.
    // Records are matched by idx, so a new unit must not get one that is in use.
    idx = std::max(idx, entry.idx + 1);
  }
  Entry& entry = entries.emplace_back();
  entry.idx = idx, entry.sceneObj = unit, entry.level = std::max(unit->level, 1);
  return &entry;
}

// To be run once for each map: a second call would list no unit twice, but it would add
// addedLevels and addedBuildingLevels again.
void CampaignCustomDataMonster::CollectPlacedUnits() {
  for (CampaignLand* land : node->GetAllInChildren<CampaignLand>())
    if (!std::ranges::count(sceneLands, Ref(land))) sceneLands.push_back(land);
  for (BaseBuilding* building : node->GetAllInChildren<BaseBuilding>()) ListPlaced(sceneBuildings, building);
  // Untagged monsters are only raised in level, for example from 0 to 6 with 5 added levels, and
  // never listed. Of the others, those below a building are left out.
  for (BaseMonster* monster : node->GetAllInChildren<BaseMonster>())
    if (monster->node->tag == "Untagged")
      monster->level = std::max(monster->level, 1) + addedLevels;  // it hides: no land could be cleared of it
    else if (!monster->node->GetInParents<BaseBuilding>())
      ListPlaced(sceneMonsters, monster);

  for (SceneBuildingConfig& entry : sceneBuildings) {
    if (!entry.sceneObj) continue;
    entry.buildingId = entry.sceneObj->buildingId;
    // Raised before the config is looked up, so that a building of level 3 with 2 added levels
    // gets the row of level 5. A config that the entry already has is kept.
    entry.level += addedBuildingLevels;
    if (!entry.buildingConfig) entry.buildingConfig = CopyOfCatalogueConfig(entry.buildingId, entry.level);
    if (CampaignLand* land = LandOf(*entry.sceneObj->node)) land->OnAddTowerOnRuntime(*entry.sceneObj);
  }
  for (SceneCharacterStasConfig& entry : sceneMonsters) {
    if (!entry.sceneObj) continue;
    entry.characterId = entry.sceneObj->id;
    entry.level += addedLevels;
    // The rates of the map are already in these stats. They are not applied twice, since
    // StatsOfEntry either returns them unchanged or starts afresh from the tables.
    if (!entry.characterStasConfig) entry.characterStasConfig = UsualStats(entry.characterId, entry.level);
    if (CampaignLand* land = LandOf(*entry.sceneObj->node)) land->OnAddMonsterOnRuntime(*entry.sceneObj);
  }
}

void CampaignCustomDataMonster::InitCustomMap() {
  for (int i = 0; i < std::ssize(sceneBuildings); ++i) {
    const SceneBuildingConfig& entry = sceneBuildings[size_t(i)];
    if (!entry.sceneObj) {
      LogError(Format("{0}: the building at index {1} of sceneBuildings has no sceneObj", {node->name, i}));
      continue;
    }
    entry.sceneObj->level = entry.level;
    // Passes the position in the list, which can differ from entry.idx: when the first building
    // has been removed, the one with idx 1 is given 0.
    if (entry.sceneObj->hasConfig) entry.sceneObj->Init(i, entry.buildingId, entry.level, ConfigOfEntry(entry));
  }
  for (const SceneCharacterStasConfig& entry : sceneMonsters) {
    if (!entry.sceneObj || !entry.sceneObj->node->IsActive()) continue;
    BaseMonster& monster = *entry.sceneObj;
    if (!monster.addressableKey.empty()) FreshState::Of(*monster.node);  // it will live again, from its pool
    // Worked out now and not at collection, so that level and override from a battle design count.
    std::optional<CharacterStasConfig> stats = StatsOfEntry(entry);
    const Vec3 place = monster.node->Position();
    // Moves the monster onto ground within 2 metres, or leaves it where it stands if there is
    // none.
    monster.InitOnSpawn(NearestGround(place, newUnitGroundWithin).value_or(place), monster.node->Rotation());
    // The stats are a local of this pass, so the pointer is valid only until the pass ends. It is
    // null when neither the entry nor the tables have any.
    monster.Init(false, entry.level, nullptr, nullptr, nullptr, false, stats ? &*stats : nullptr);
    monster.ChangeState(monster.idleState.Get());  // in which it notices nobody until the fight is on
  }
}

// ---- the battle design

static void Redesign(CustomCharacterStasConfig& entry, const CustomCharacterStasConfigDto& record) {
  entry.isOverride = record.isOverride, entry.level = record.level;
  // Only hp and dmg come from the record; the other stats stay as they were. An entry without a
  // config of its own gets none here, so callers that need one must create it first.
  if (!entry.characterStasConfig || !record.characterStasConfig) return;
  entry.characterStasConfig->hp = record.characterStasConfig->hp;
  entry.characterStasConfig->dmg = record.characterStasConfig->dmg;
}

static void Redesign(CustomBuildingConfig& entry, const CustomBuildingConfigDto& record) {
  entry.isOverride = record.isOverride, entry.level = record.level;
  if (entry.monsterSpawnRateConfig && record.monsterSpawnRateConfig)
    entry.monsterSpawnRateConfig = record.monsterSpawnRateConfig;
  if (!entry.buildingConfig || !record.buildingConfig) return;
  // The cast drops the fraction: 120.7 becomes 120.
  entry.buildingConfig->health = int(record.buildingConfig->hp);
  entry.buildingConfig->attackDamage = record.buildingConfig->dmg;
}

static auto* FindIdx(auto& list, int idx) {
  const auto found = std::ranges::find_if(list, [&](const auto& one) { return one.idx == idx; });
  return found == list.end() ? nullptr : &*found;
}

// Brings the map in line with the record by idx. With units 0 and 1 placed and 0 and 2 in the
// record, 0 is changed, 1 is destroyed and 2 is added. The record is held by reference across the
// loads, so the caller must keep it alive until the task is done.
Task<> CampaignCustomDataMonster::LoadLevelDesign(const MapLevelDesignDto& record) {
  RedesignPlacedUnits(record);
  for (const SceneBuildingConfigDto& building : record.sceneBuildings)
    if (!FindIdx(sceneBuildings, building.idx)) co_await AddBuilding(building);
  for (const SceneCharacterConfigDto& monster : record.sceneMonsters)
    if (!FindIdx(sceneMonsters, monster.idx)) co_await AddMonster(monster);
  RedesignSpawnedUnits(record);
}

void CampaignCustomDataMonster::RedesignPlacedUnits(const MapLevelDesignDto& record) {
  for (SceneBuildingConfig& entry : sceneBuildings)
    if (const auto* designed = FindIdx(record.sceneBuildings, entry.idx)) {
      // A building with a config keeps its old design if the catalogue has no row for the new
      // level, as ConfigOfEntry could then find nothing without an override. The spawner flag is
      // taken over in either case.
      if (!entry.buildingConfig || CatalogueConfig(entry.buildingId, designed->level)) Redesign(entry, *designed);
      entry.isOverrideSpawner = designed->isOverrideSpawner;
    } else if (entry.sceneObj) {
      // The lands must let go of the building while it still exists, so this comes before its
      // destruction.
      for (const Ref<CampaignLand>& land : sceneLands) land->OnRemoveOnRuntime(*entry.sceneObj);
      entry.sceneObj->isUnloading = true;
      DestroyNow(entry.sceneObj->node);
    }
  // Finds the removed buildings by their sceneObj, which reads as null once the node is destroyed;
  // hence DestroyNow above. Entries that had no object to begin with go too.
  std::erase_if(sceneBuildings, [](const auto& entry) { return !entry.sceneObj; });

  for (SceneCharacterStasConfig& entry : sceneMonsters)
    if (const auto* designed = FindIdx(record.sceneMonsters, entry.idx)) {
      Redesign(entry, *designed);
    } else if (entry.sceneObj) {
      for (const Ref<CampaignLand>& land : sceneLands) land->OnRemoveMonsterRuntime(*entry.sceneObj);
      DestroyNow(entry.sceneObj->node);
    }
  std::erase_if(sceneMonsters, [](const auto& entry) { return !entry.sceneObj; });
}

/// None where no land is, or no ground, or the game has no such template.
Task<Node*> CampaignCustomDataMonster::Place(std::string key, Vec3 position, Vec3 degrees, Vec3 scale) {
  // Checked before the load, so that a record that cannot be placed costs none. The ground is only
  // tested for here; InitCustomMap is what moves a monster onto it.
  if (!LoadLandInfo(position) || !NearestGround(position, newUnitGroundWithin) || !AssetExists<Node>(key))
    co_return nullptr;
  Node* model = co_await InSceneAssetManager::Instance()->LoadAssetAsync<Node>(key);
  // The map may have been unloaded during the load, and then its node can no longer take a child.
  if (!IsAlive()) throw Cancelled();
  Node* unit = Copy(*model, position, Quat(1, 0, 0, 0), node);
  unit->SetLocalDegrees(degrees);
  unit->SetLocalScale(scale);
  co_return unit;
}

Task<> CampaignCustomDataMonster::AddBuilding(const SceneBuildingConfigDto& record) {
  const std::vector<GameBuildingConfig>& rows = CacheGameConfigs::Get().buildings;
  const auto row = std::ranges::find(rows, record.buildingId, &GameBuildingConfig::id);
  SceneBuildingConfig entry;
  entry.buildingConfig = CopyOfCatalogueConfig(record.buildingId, record.level);
  // An unknown building, or a level without a config, is skipped before anything is loaded.
  if (row == rows.end() || !entry.buildingConfig) co_return;
  Node* unit = co_await Place(row->prefabKey, record.position, record.rotation, record.scale);
  if (!unit) co_return;
  entry.sceneObj = unit->Get<BaseBuilding>();
  if (!entry.sceneObj) co_return Destroy(unit);
  entry.buildingId = record.buildingId, entry.idx = record.idx, entry.isOverrideSpawner = record.isOverrideSpawner;
  Redesign(entry, record);
  // Place returns a unit only if a land contains this very position, which is why the result is
  // used without a check.
  LoadLandInfo(record.position)->OnAddTowerOnRuntime(*entry.sceneObj);
  // Listed only when complete, so a record that was given up on the way leaves no half-filled
  // entry.
  sceneBuildings.push_back(std::move(entry));
}

Task<> CampaignCustomDataMonster::AddMonster(const SceneCharacterConfigDto& record) {
  const GameCharacterConfig* row = CacheGameConfigs::Get().FindCharacter(record.characterId);
  SceneCharacterStasConfig entry;
  // Plain table stats, without the rates: Redesign puts the record's hp and dmg over them, and
  // without an override StatsOfEntry computes its own. An unknown character leaves this empty, so
  // the check below also covers a null row.
  if (row) entry.characterStasConfig = TableStats(record.characterId, record.level);
  if (!entry.characterStasConfig) co_return;
  Node* unit = co_await Place(row->prefabKey, record.position, record.rotation, record.scale);
  if (!unit) co_return;
  entry.sceneObj = unit->Get<BaseMonster>();
  if (!entry.sceneObj) co_return Destroy(unit);
  entry.characterId = record.characterId, entry.idx = record.idx;
  Redesign(entry, record);
  LoadLandInfo(record.position)->OnAddMonsterOnRuntime(*entry.sceneObj);
  sceneMonsters.push_back(std::move(entry));
}

void CampaignCustomDataMonster::RedesignSpawnedUnits(const MapLevelDesignDto& record) {
  for (const CustomCharacterStasConfigDto& one : record.spawnMonsters) {
    // Searched again for each record, so a second one with the same id and level changes the entry
    // made by the first, and the last one counts.
    auto* entry = FindEntry(spawnMonsters, &CustomCharacterStasConfig::characterId, one.characterId, one.level);
    if (!entry) {
      entry = &spawnMonsters.emplace_back();
      entry->characterId = one.characterId;
      // Redesign writes only into a config that exists; without this empty one the hp and dmg of
      // the record would be lost.
      if (one.characterStasConfig) entry->characterStasConfig.emplace();
    }
    Redesign(*entry, one);
  }
  for (const CustomBuildingConfigDto& one : record.spawnBuildings) {
    auto* entry = FindEntry(spawnBuildings, &CustomBuildingConfig::buildingId, one.buildingId, one.level);
    if (!entry) {
      entry = &spawnBuildings.emplace_back();
      entry->buildingId = one.buildingId;
      // Starts from the catalogue, so what the record does not carry keeps its usual value. It
      // stays empty for an unknown id or level, and the health and damage of the record are then
      // dropped.
      entry->buildingConfig = CopyOfCatalogueConfig(one.buildingId, one.level);
      entry->monsterSpawnRateConfig.emplace();
    }
    Redesign(*entry, one);
  }
}

// ---- its export

static void Export(const CustomCharacterStasConfig& entry, CustomCharacterStasConfigDto& record) {
  record.characterId = entry.characterId, record.level = entry.level, record.isOverride = entry.isOverride;
  // Writes just the two values that Redesign reads back.
  if (const auto& stats = entry.characterStasConfig) record.characterStasConfig = {stats->hp, stats->dmg};
}

static void Export(const CustomBuildingConfig& entry, CustomBuildingConfigDto& record) {
  record.buildingId = entry.buildingId, record.level = entry.level;
  record.isOverride = entry.isOverride, record.isOverrideSpawner = entry.isOverrideSpawner;
  record.monsterSpawnRateConfig = entry.monsterSpawnRateConfig;
  if (const auto& config = entry.buildingConfig) record.buildingConfig = {float(config->health), config->attackDamage};
}

// Needs an entry with a living sceneObj, which the caller checks, because the place is read from
// the unit as it stands now and not from the list.
static void ExportPlaced(const auto& entry, auto& record) {
  Export(entry, record);
  const Node& unit = *entry.sceneObj->node;
  // Kept as it is, so that LoadLevelDesign finds the same unit again and does not replace it.
  record.idx = entry.idx;
  record.position = SerializedVector3(unit.Position());
  record.rotation = SerializedVector3(unit.Degrees());
  record.scale = SerializedVector3(unit.LocalScale());
}

MapLevelDesignDto CampaignCustomDataMonster::ExportLevelDesign(const std::string& mapName,
                                                               const std::string& addressName) const {
  Log("Export Level Design: " + mapName + " - " + addressName);
  MapLevelDesignDto record;
  record.mapIdx = mapIdx, record.mapName = mapName, record.addressName = addressName;
  // A state on the same node adds its own part, such as the drops of a bonus stage.
  if (const auto* state = Get<PVEGameState>()) state->ExportLevelDesign(record);
  for (const SceneBuildingConfig& entry : sceneBuildings)
    if (entry.sceneObj) ExportPlaced(entry, record.sceneBuildings.emplace_back());
  for (const SceneCharacterStasConfig& entry : sceneMonsters)
    if (entry.sceneObj) ExportPlaced(entry, record.sceneMonsters.emplace_back());
  for (const CustomBuildingConfig& entry : spawnBuildings) Export(entry, record.spawnBuildings.emplace_back());
  for (const CustomCharacterStasConfig& entry : spawnMonsters) Export(entry, record.spawnMonsters.emplace_back());
  return record;
}

}  // namespace Varnholt
