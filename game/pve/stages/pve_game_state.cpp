/*
 * Brings a map into play and finds places on its islands. LoadMap sets the order: surroundings and
 * obstacles, the remote battle design, the monster pool, the map's heroes, the squad's position,
 * then StartState. CollectInfoMap has to run before it, since a design finds its spawn groups by
 * the ids given there. The map may be gone after any wait, so the load leaves through
 * CancelWhenGone, while ShowStartGame, which nobody awaits, ends quietly. The island functions
 * stand apart: they find a floor box, cut it into tiles and draw from these.
 */
#include "game/pve/stages/pve_game_state.h"

#include "engine/format/number.h"
#include "engine/graphics/meshes/static_batch.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_start_vfx_manager.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/map/ship.h"
#include "game/map/themes/theme_config.h"
#include "game/pve/level_design.h"
#include "game/pve/pve_manager.h"
#include "game/pve/stages/campaign_custom_data_monster.h"
#include "game/pve/stages/pieces/cage.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"
#include "game/pve/stages/surround.h"

namespace Varnholt {

constexpr int dockingTime = 500;     // milliseconds
constexpr float islandBelow = 10;    // metres
constexpr float aboveIsland = 0.1f;  // a ray that begins on its top would miss it

PVEGameState* PVEGameState::Current() { return PVEManager::Exists() ? PVEManager::Instance()->CurState() : nullptr; }

CampaignCustomDataMonster* PVEGameState::CustomDataMonster() const { return Get<CampaignCustomDataMonster>(); }

// Meant to be called after a wait: the exception ends the whole chain of awaiting tasks, so no
// caller has to test a result.
void PVEGameState::CancelWhenGone() const {
  if (!IsAlive()) throw Cancelled();
}

void PVEGameState::CollectInfoMap() {
  CampaignCustomDataMonster* units = CustomDataMonster();
  if (units) units->CollectPlacedUnits();
  for (BaseSpawnGroup* group : node->GetAllInChildren<BaseSpawnGroup>(true)) {
    spawnGroups.push_back(group);
    // Ids count from 1 in the order of the search. Adding or moving a group in the map can shift
    // the ids after it, and with them the records that a battle design gives to those groups.
    group->spawnGroupId = int(spawnGroups.size());
    if (units) group->level += units->addedLevels;
  }
}

void PVEGameState::BuildNavMesh() {
  if (auto* surface = Get<NavSurface>()) surface->Build();
}

// ---- the load

Task<> PVEGameState::LoadMap(Ref<ThemeConfig> themeConfig) {
  BattleController::instance->LoadOldData();
  if (themeConfig) GenerateSurround(node, themeConfig->GetThemeOrFirst(themeId).propConfig, surroundHeight);
  AddModifierToTrees();
  co_await NextFrame();  // the map has started, and has its ground
  CancelWhenGone();
  const bool isRedesigned = co_await LoadRemoteBattleDesign();
  CancelWhenGone();
  if (CampaignCustomDataMonster* units = CustomDataMonster()) units->InitCustomMap();
  // The first pass ran before the map had started; this one catches trees and rocks that still
  // lack an obstacle. The mesh is built anew only if it found some or a battle design was applied.
  if (AddModifierToTrees() || isRedesigned) BuildNavMesh();
  co_await RegisterMonsterPool();
  CancelWhenGone();
  co_await InitState();
  CancelWhenGone();
  co_await SetSpawnPos();
  CancelWhenGone();
  StartState();
}

Task<bool> PVEGameState::LoadRemoteBattleDesign() {
  const Ref<CampaignCustomDataMonster> units = CustomDataMonster();
  if (!units || !Qov::RemoteConfigSDK::Values().useRemoteBattleDesign) co_return false;
  const std::vector<MapLevelDesignDto>& records = CacheGameConfigs::Get().campaignCustomDataMonsterDtos;
  const auto found = std::ranges::find(records, units->mapIdx, &MapLevelDesignDto::mapIdx);
  if (found == records.end()) co_return false;
  const MapLevelDesignDto record = *found;  // the tables may be loaded anew meanwhile
  // A faulty record is logged and left out before anything is changed, so the map plays as it was
  // built.
  if (const std::string fault = FaultOf(record); !fault.empty()) {
    LogError(Format("the battle design of map {0} is left out: {1}", {record.mapIdx, fault}));
    co_return false;
  }
  co_await units->LoadLevelDesign(record);
  CancelWhenGone();
  co_await LoadLevelDesign(record);
  co_return true;
}

Task<> PVEGameState::LoadLevelDesign(const MapLevelDesignDto& mapInfo) {
  BaseSpawnGroup::CharacterIds ids;
  // Fills the table from asset key to character id first, loading each key once. The second loop
  // then runs without a wait and with every id at hand.
  for (const Ref<BaseSpawnGroup>& group : spawnGroups)
    for (const CacheRefRpgData& unit : group->GetCollectData()) {
      if (ids.Find(unit.refe.Key())) continue;
      const Node* model = co_await InSceneAssetManager::Instance()->LoadAssetAsync<Node>(unit.refe.Key());
      CancelWhenGone();
      ids[unit.refe.Key()] = BaseSpawnGroup::CharacterIdOf(*model);
    }
  for (const Ref<BaseSpawnGroup>& group : spawnGroups) {
    const auto record = std::ranges::find(mapInfo.spawnGroups, group->spawnGroupId, &SpawnGroupDto::spawnGroupId);
    // A group without a record keeps what the map gave it.
    if (record != mapInfo.spawnGroups.end()) group->FromSpawnDto(*record, ids);
  }
}

void PVEGameState::ExportLevelDesign(MapLevelDesignDto& mapInfo) const {
  for (const Ref<BaseSpawnGroup>& group : spawnGroups)
    if (group) mapInfo.spawnGroups.push_back(group->ToSpawnDto());
}

/// False when all had theirs.
bool PVEGameState::AddModifierToTrees() {
  bool hasAdded = false;
  for (BoxCollider* box : node->GetAllInChildren<BoxCollider>()) {
    const std::string& name = box->node->name;
    // The name may hold the word anywhere, but case counts: "PineTree_02" matches, "tree_02" does
    // not. Boxes that already have an obstacle are passed over, so the method can be run
    // repeatedly.
    if ((name.find("Tree") == name.npos && name.find("Rock") == name.npos) || box->Get<NavObstacle>()) continue;
    box->node->Add<NavObstacle>();
    hasAdded = true;
  }
  return hasAdded;
}

Task<> PVEGameState::RegisterMonsterPool() {
  const std::vector<ISpawner*> found = node->GetAllInChildren<ISpawner>();
  MonsterPoolConfig config;
  // Held as references, because a spawner can be destroyed while another is awaited; an emptied
  // one is skipped.
  for (const Ref<ISpawner>& spawner : std::vector<Ref<ISpawner>>(found.begin(), found.end())) {
    if (!spawner) continue;
    const Map<std::string, int> sizes = co_await spawner->GetDictMonsterSizes();
    CancelWhenGone();
    // Demands for the same key add up: spawners that ask for 5 and 3 give a pool of 8.
    for (const auto& [key, size] : sizes) config.dictMonsterSizes[key] += size;
  }
  co_await EnemySpawner::instance->Register(std::move(config));
}

// ---- heroes of the map

Task<> PVEGameState::InitState() {
  if (BattleUIManager::instance) BattleUIManager::instance->ShowExpBar();  // the stage before may have hidden it
  if (heroesData.empty()) co_return;
  const Ref<CharacterGroupController> squad = CharacterGroupController::instance;
  // The wait also ends when the map is gone, as it could otherwise go on for ever; CancelWhenGone
  // in the loop then stops the work.
  co_await Until([&] { return !IsAlive() || squad->GetBattleHeroFactory().Initialized(); });  // the team comes first
  for (const HeroNPCData& data : heroesData) {
    CancelWhenGone();
    co_await InitHeroNPC(data);
  }
}

static void UnlockSkillsOfNPC(BaseHeroController& hero, const HeroNPCData& data) {
  // The mythic form comes only on top of its skill: a mythic flag without the skill's own flag
  // does nothing.
  auto unlock = [&](bool hasSkill, auto skill, bool isMythic, auto mythic) {
    if (hasSkill) (hero.*skill)();
    if (hasSkill && isMythic) (hero.*mythic)();
  };
  using Hero = BaseHeroController;
  unlock(data.hasUnlockedSkill1, &Hero::UnlockSkill1, data.unlockSkill1Mythic, &Hero::UnlockSkill1Mythic);
  unlock(data.hasUnlockedSkill2, &Hero::UnlockSkill2, data.unlockSkill2Mythic, &Hero::UnlockSkill2Mythic);
  unlock(data.hasUnlockedSkill3, &Hero::UnlockSkill3, data.unlockSkill3Mythic, &Hero::UnlockSkill3Mythic);
  unlock(data.hasUnlockedUltimate, &Hero::UnlockUltimate, data.unlockUltimateMythic, &Hero::UnlockUltimateMythic);
}

// The data is taken by value, as it is still read after the wait for the new hero. A hero already
// in the team is not made again and only has skills unlocked.
Task<> PVEGameState::InitHeroNPC(HeroNPCData data) {
  const Ref<BattleHeroFactory> factory = &CharacterGroupController::instance->GetBattleHeroFactory();
  BaseHeroController* hero = factory->GetHeroNPCInTeam(data.heroId);
  if (!hero) {
    const GameLimitBreak limitBreak = GameLimitBreakConfig::RoundHeroLevelToLimitBreak(data.heroLevel);
    hero = co_await factory->InstantiateHero(data.heroId, data.heroLevel, limitBreak,
                                             CoreBattleSceneStuff::EnvironmentRoot(), true);
    // CancelWhenGone is about to throw, so a hero made for a map that is gone is destroyed first,
    // or it would be left over.
    if (!IsAlive()) Destroy(hero->node);
    CancelWhenGone();
    // A hero marked as locked but given no cage joins the team at once.
    if (data.lockedInCage && data.cage)
      data.cage->Init(*hero);
    else
      factory->AddHero(*hero);
  }
  if (data.triggerOnFromStart && data.cage) data.cage->EnableTrigger();
  UnlockSkillsOfNPC(*hero, data);
}

// ---- the squad comes

Task<> PVEGameState::WaitForSquad() {
  const Ref<CharacterGroupController> squad = CharacterGroupController::instance;
  squad->SetAgentState(false);
  squad->CheckAndShowAllHero();
  co_await Until([&] { return !IsAlive() || squad->IsFactoryInited(); });
  CancelWhenGone();
}

void PVEGameState::OpenCurtain(std::function<void()> onOpened) {
  // Without a transition the callback runs directly, so the start of the fight does not depend on
  // one.
  if (!TransitionFX::Exists()) return onOpened();
  TransitionFX::Instance()->EndFade({this, std::move(onOpened)});
}

Task<> PVEGameState::SetSpawnPos() {
  Ref<Ship> ship;
  // The ship comes only at a new start; otherwise the reference stays empty and ShowStartGame
  // takes its shorter path.
  if (hasShip && BattleController::instance->isNewStartGame && PVEManager::Exists())
    ship = co_await PVEManager::Instance()->SpawnShip(spawnPoint->Position() + shipOffset);
  CancelWhenGone();
  co_await WaitForSquad();
  CharacterGroupController& squad = *CharacterGroupController::instance;
  squad.SetStartPos(spawnPoint->Position());
  squad.ForceSetCamFollowTarget(spawnPoint->Position());
  BattleController::instance->CheckLevel();
  // Hidden before the curtain opens, so that the heroes are not seen ashore while the ship is
  // still coming.
  if (ship) squad.HideAllHeroVisual();
  // ShowStartGame is not awaited, so LoadMap goes on to StartState while the opening plays.
  OpenCurtain([this, ship] { ShowStartGame(ship); });
}

void PVEGameState::StartState() {
  // Batched only now, after the surroundings and the battle design have changed what lies under
  // the node.
  BatchStatic(*node);
  if (BattleStartVFXManager::instance) BattleStartVFXManager::instance->numSkillAtStart = numSkillAtStart;
}

Task<> PVEGameState::ShowStartGame(Ref<Ship> ship) {
  const Ref<BattleController> battle = BattleController::instance;
  battle->CheckApplyBattleStartCardRelicEffect();
  co_await Until([&] { return !IsAlive() || battle->CompletedApplyRelicCardEffect(); });
  if (!IsAlive()) co_return;
  if (ship) co_return ship->MoveTo();  // its arrival starts the fight
  if (SoundManager::instance) SoundManager::instance->PlayShipDocking1();
  co_await Delay(dockingTime);
  if (IsAlive()) battle->CheckShowStartGame();
}

// ---- places on the island

/// Neither a rim, which may be narrower than a tile, nor a bridge.
static bool IsIsland(const Collider& floor) { return floor.node->name.starts_with("island"); }

BoxCollider* PVEGameState::GetIslandBoxCollider(Vec3 pos) {
  // From a point at height 0 the ray runs from 0.1 down to -9.9. If it meets a bridge or a rim
  // instead of an island, the answer is null.
  const auto hit = Raycast(Ray{pos + up * aboveIsland, -up}, islandBelow, LayerMask{"Ground"});
  return hit && IsIsland(*hit->collider) ? hit->collider->Get<BoxCollider>() : nullptr;
}

BoxCollider* PVEGameState::NearestIsland(Vec3 pos) const {
  BoxCollider* nearest = nullptr;
  float least = 0;
  for (BoxCollider* box : node->GetAllInChildren<BoxCollider>()) {
    if (!IsIsland(*box)) continue;
    const Vec3 closest = box->ClosestPoint(pos);
    // Measured to the height of the island's node, so the thickness of its box does not count.
    const float distance = glm::distance(pos, Vec3(closest.x, box->node->Position().y, closest.z));
    if (!nearest || distance < least) nearest = box, least = distance;
  }
  return nearest;
}

static std::vector<Vec3> TilesOfIsland(const BoxCollider& island) {
  constexpr float tile = ConstValue::TILE_TO_MET;
  const Vec3 size = island.Size() * island.node->Scale(), middle = island.node->Position();
  // Sides are cut to whole metres, then to whole tiles, and the tiles are centred on the island.
  // With a tile of 2 metres, say, a side of 9.5 gives 9 / 2 = 4 columns, at -3, -1, 1 and 3 from
  // the middle. A side shorter than a tile gives no tiles at all.
  const int columns = int(size.x) / int(tile), rows = int(size.z) / int(tile);
  const float left = middle.x - tile * float(columns - 1) / 2, back = middle.z - tile * float(rows - 1) / 2;
  std::vector<Vec3> tiles;
  for (int i = 0; i < columns; ++i)
    for (int j = 0; j < rows; ++j) tiles.emplace_back(left + tile * float(i), 0, back + tile * float(j));
  return tiles;
}

std::vector<Vec3> PVEGameState::GetListRandomPositions(Vec3 myPos, Vec3 opponentPos, int num, float minDist) const {
  // The island under myPos is preferred, then the opponent's, then the nearest; a map without
  // islands gives an empty list.
  const BoxCollider* island = GetIslandBoxCollider(myPos);
  if (!island) island = GetIslandBoxCollider(opponentPos);
  if (!island) island = NearestIsland(myPos);
  if (!island) return {};
  const std::vector<Vec3> tiles = TilesOfIsland(*island);
  std::vector<Vec3> chosen;
  // Each round draws all tiles in random order and keeps those far enough from the chosen ones,
  // then asks for one tile less of distance. A minDist of 3 tries 3, 2 and 1, so fewer than num
  // may come back, and none if it starts at 0.
  for (; minDist > 0 && std::ssize(chosen) < num; minDist -= 1)
    for (std::vector<Vec3> left = tiles; !left.empty() && std::ssize(chosen) < num;) {
      const auto drawn = left.begin() + engineRandom.Below(int(left.size()));
      auto isTooNear = [&](Vec3 other) {
        // Distance is summed along both axes: 2 tiles across and 1 back make 3, which is enough
        // for a minDist of 3. A tile already chosen is at 0 and so never taken twice.
        return std::abs(other.x - drawn->x) + std::abs(other.z - drawn->z) < minDist * ConstValue::TILE_TO_MET;
      };
      if (std::ranges::none_of(chosen, isTooNear)) chosen.push_back(*drawn);
      left.erase(drawn);
    }
  return chosen;
}

}  // namespace Varnholt
