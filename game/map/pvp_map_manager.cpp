/*
 * Builds an island from stored records, from newly drawn variants or from the modules that a
 * campaign scene already holds. Each way hands its steps to Build, which lets one build run at a
 * time, turns exceptions into a result and clears up after a failure. The theme comes first,
 * because its bridge gives the measure by which new modules are placed; FinishIsland needs modules
 * and bridges in their lists, and buildings follow the land. Steps that wait call GoOn afterwards,
 * which throws once the manager is gone. The lists of modules, bridges and buildings are shared by
 * the steps, and ResetMap empties them for the next build.
 */
#include "game/map/pvp_map_manager.h"

#include "engine/base/log.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/battle/cameras/battle_camera_confiner.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/placement_system.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/scenes/transition_fx.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/map/module.h"
#include "game/map/module_reference.h"
#include "game/map/ship.h"
#include "game/map/themes/prop_manager.h"
#include "game/map/themes/theme_config.h"
#include "game/map/tiles/tile_rule.h"
#include "game/pvp/match_making_manager.h"
#include "game/pvp/pvp_mode_ui.h"

namespace Varnholt {

constexpr float propsSettle = 0.1f;                     // seconds for piers and backdrop to arrive
// The type's value is the index, so a further type of module needs a time of its own here.
constexpr float neutralsComeAfter[] = {240, 180, 120};  // seconds, by the type of module

void PvPMapManager::OnWake() {
  Singleton::OnWake();
  // Done on waking, so that the rotations exist before OnStart hands the rule to a campaign's
  // modules.
  if (tileRule) tileRule->GenerateEntryRotations();
}

/// By now the modules of the scene have laid their cells.
void PvPMapManager::OnStart() {
  if (isCampaign) InitCampaignMap();
}

void PvPMapManager::OnDestroy() {
  Singleton::OnDestroy();
  onAssignBuilding.RemoveAll();
  onUnAssignBuilding.RemoveAll();
  OnMapLoaded.RemoveAll();
}

PropManager* PvPMapManager::GetPropManager() const { return propManager.Get(); }
PVPModeUI* PvPMapManager::UI() const { return _ui.Get(); }

BattleCameraConfiner* PvPMapManager::Confiner() {
  return CoreBattleSceneStuff::instance ? CoreBattleSceneStuff::instance->confiner.Get() : nullptr;
}

std::optional<Bounds> PvPMapManager::IslandBounds() const {
  if (_spawnedModules.empty()) return {};
  // Starting from the first module instead of an empty box keeps the origin out of the result when
  // the island lies away from it.
  Bounds all = _spawnedModules[0]->GetBounds();
  for (const Ref<Module>& module : _spawnedModules) all.Include(module->GetBounds());
  return all;
}

// ---- the three ways to an island

static void OpenCurtainOnIsland() {
  if (TransitionFX::Exists()) TransitionFX::Instance()->EndFade();
}

Task<bool> PvPMapManager::Build(std::function<Task<>()> steps) {
  // A second call during a build returns at once and leaves the flags of the running one as they
  // are.
  if (!IsAlive() || isInitializing) co_return false;
  isInitialized = false;
  isInitializing = true;
  try {
    co_await steps();
    // The last step may have ended after the manager was destroyed; then the island must not count
    // as standing.
    GoOn();
    isInitialized = true;
  } catch (const Cancelled&) {
    Log("[Module] Cancelled init operation.");
  } catch (...) {
    LogError("while the island was built", std::current_exception());
  }
  isInitializing = false;
  LoadingFX::ToggleIfThere(false);
  // The modules of a campaign belong to the scene and could not be spawned again, so they stay
  // even after a failure.
  if (!isInitialized && IsAlive() && !isCampaign) {
    ResetMap();
    if (propManager) propManager->ResetProps();
  }
  co_return isInitialized;
}

Task<bool> PvPMapManager::LoadMap(MapData mapData, BuildingDataContainer buildingData, bool fadeOnComplete,
                                  bool firstLoad, int themeId) {
  // The steps refer to this coroutine's own parameters, which stay valid because Build is awaited
  // before the function ends.
  const std::function<Task<>()> steps = [&]() -> Task<> {
    CurrentMapData = mapData;
    co_await PrepareTheme(themeId, firstLoad);
    co_await LoadMapFromJson(mapData);
    co_await LoadBuildingsFromJson(buildingData, false);
    // A neutral spawner reads its castle level from the first entry of allBuildings, so this has
    // to follow the loading of the buildings.
    for (const Ref<Module>& module : _spawnedModules) module->InitNeutralSpawner(neutralsComeAfter[int(module->type)]);
  };
  const bool stands = co_await Build(steps);
  if (!stands) co_return false;
  if (fadeOnComplete) {
    OpenCurtainOnIsland();
    _spawnedShip->Get<Ship>()->MoveTo();
  }
  // The island already counts as standing here, but the neutral spawners' countdown still waits
  // for the UI that this step makes.
  co_await OpenRaid();
  co_return IsAlive();
}

/// What only a battle has.
Task<> PvPMapManager::OpenRaid() {
  // The check for an existing UI keeps a second raid in the same scene from adding another one.
  if (BattleUIManager::instance && !uiRef.IsEmpty() && !_ui) {
    Node* model = co_await InSceneAssetManager::Instance()->LoadAssetHandle(uiRef);
    if (!IsAlive()) co_return;
    // The battle's UI manager is looked up again, as it may have gone while the model was loading.
    if (model && BattleUIManager::instance)
      _ui = Copy(*model, BattleUIManager::instance->SpecifyUI())->GetInChildren<PVPModeUI>(true);
  }
  if (const auto& battle = BattleController::instance) {
    battle->battleMode = BattleMode::Pvp;
    battle->endGameByClearBuildings = true;
    if (const auto& squad = CharacterGroupController::instance) {
      squad->SetAgentState(false);
      squad->SetStartPos(playerSpawnPos);
    }
  }
  if (BattleCameraConfiner* confiner = Confiner()) confiner->Init();
  if (auto* progress = BattleProgressUI::Current()) progress->ToggleTopUIs(true, true, false);
}

Task<bool> PvPMapManager::GenerateMap(BuildingDataContainer buildingData, bool fadeComplete) {
  const std::function<Task<>()> steps = [&]() -> Task<> {
    // SpawnModuleFromArray filters by this value, so it is set before the first module is drawn.
    _mapType = int(MapType::Random);
    CurrentMapData.reset();
    co_await PrepareTheme(ThemeConfig::firstTheme, true);
    co_await ChainModules();
    co_await LoadBuildingsFromJson(buildingData, true);
  };
  const bool stands = co_await Build(steps);
  const bool isRaid = MatchMakingManager::Exists() && MatchMakingManager::Instance()->isMatchMakingBattle;
  // For a matchmaking battle the curtain stays closed here, even if the caller asked to open it.
  if (stands && fadeComplete && !isRaid) OpenCurtainOnIsland();
  co_return stands;
}

Task<> PvPMapManager::ChainModules() {
  // Islands for players draw from their own catalogue if there is one, else from the general one.
  const Ref<ModuleReference> variants = playerModuleRef ? playerModuleRef : moduleRef;
  // The order is fixed: each module is placed at the bridge that the call before left in
  // _bridgePos, so these must run one after the other.
  co_await InitModule(variants->castleVariants, true);
  co_await InitModule(variants->outskirtVariants, true);
  co_await InitModule(variants->frontierVariants, true);
  co_await FinishIsland();
}

Task<bool> PvPMapManager::InitCampaignMap() {
  const std::function<Task<>()> steps = [this] { return DressCampaignModules(); };
  const bool stands = co_await Build(steps);
  if (!stands) co_return false;
  OpenCurtainOnIsland();
  OnMapLoaded();
  Log("Loaded campaign map.");
  co_return true;
}

Task<> PvPMapManager::DressCampaignModules() {
  const std::vector<Module*> standing = FindAll<Module>();
  _spawnedModules.assign(standing.begin(), standing.end());
  // Without this, dressing the scene a second time would list its bridges twice.
  _bridgePositions.clear();
  for (const Ref<Node>& bridge : campaignBridges) _bridgePositions.push_back(bridge->Position());
  // The modules are listed by now, yet PrepareTheme does not clear them, because it spares a
  // campaign's island.
  co_await PrepareTheme(ThemeConfig::firstTheme, true);
  // A copy, since the member list could change while a module is being dressed.
  for (const Ref<Module>& module : std::vector(_spawnedModules)) {
    module->isCampaign = true;
    module->tileRule = tileRule;
    co_await module->InitCampaign(propManager);
    GoOn();
  }
  co_await FinishIsland();
}

/// Once modules and bridges stand.
Task<> PvPMapManager::FinishIsland() {
  // These two checks give a clear message before LastBridge would fail on an empty list.
  if (_spawnedModules.empty()) throw std::runtime_error("the island has no module");
  if (_bridgePositions.empty()) throw std::runtime_error("the island has no bridge to land at");
  co_await Seconds(propsSettle);
  GoOn();
  for (const Ref<Module>& module : _spawnedModules) {
    // Trees near any bridge go, not just those near the module's own, as a bridge touches the
    // modules at both its ends.
    for (Vec3 bridge : _bridgePositions) module->RemoveTreesFromRadius(bridge, bridgeCheckRadius);
    module->CalculateSize();
    module->UpdateMeshes(*propManager);
    propManager->ReparentTiles(module->Tiles());
  }
  isCampaign ? DisableCampaignColliders() : ForbidAroundBridges();
  BakeNavmesh();
  co_await GenerateCenteredProps();
  co_await GeneratePoints();
  propManager->ReparentObjects();
  propManager->BatchObjects();
  if (!isCampaign) SetCameraClamp();
  // Ship and landing place are both worked out from the bridge with the lowest z, so the bridges
  // must be complete by now.
  SpawnShip();
  SetSpawnPosition();
}

void PvPMapManager::ResetMap() {
  for (const Ref<BaseBuilding>& building : allBuildings) {
    if (!building) continue;
    // The mark is set before the node is destroyed, so that whatever reacts to the removal can
    // already read it.
    building->isUnloading = true;
    Destroy(building->node);  // a throne has left its module
  }
  for (const Ref<Module>& module : _spawnedModules) {
    if (!module) continue;
    for (const Ref<BaseBuilding>& building : module->Buildings())
      if (building) building->isUnloading = true;
    for (const Ref<Tile>& cell : module->Tiles())  // they lie with the props by now
      if (cell) Destroy(cell->node);
    Destroy(module->node);
  }
  for (const Ref<Node>& bridge : _spawnedBridges) Destroy(bridge);
  Destroy(_spawnedShip);
  // The lists are emptied only after the loops above have gone through them. The templates of
  // bridge and ship are kept, as they are no part of the island.
  _spawnedModules.clear(), _spawnedModuleDatas.clear(), allBuildings.clear();
  _spawnedBridges.clear(), _bridgePositions.clear(), _bridgeMeshBounds.clear();
  // Back at 0, the next module stands at the start position again and is not moved to an old
  // bridge.
  _moduleCount = 0;
}

void PvPMapManager::HideAll() {
  // Hiding this node alone may not do: a building can have left its module, and the props hang
  // from their own manager.
  for (const Ref<BaseBuilding>& building : allBuildings)
    if (building) building->node->SetActive(false);
  if (propManager) propManager->node->SetActive(false);
  node->SetActive(false);
}

// ---- themes

const ThemeData* PvPMapManager::GetThemeData(int id) const { return themeConfig->GetThemeByID(id); }

void PvPMapManager::InitTheme(int id) {
  const Ref<PropConfig> theme = propManager->propConfig = themeConfig->GetThemeOrFirst(id).propConfig;
  // All at once: one after the other, each would take a frame.
  std::vector<AssetId<Node>> needed = {theme->bridge, theme->bridgeRef, theme->surroundRef, shipPrefab};
  needed.insert(needed.end(), theme->treeRefs.begin(), theme->treeRefs.end());
  for (const PropEntry& entry : theme->outerProps) needed.insert(needed.end(), entry.refs.begin(), entry.refs.end());
  // The loads are only started, not awaited; LoadTemplate later waits for the models that a step
  // needs. Empty and unknown references are passed over.
  for (const AssetId<Node>& one : needed)
    if (!one.IsEmpty() && AssetExists<Node>(one.Key())) InSceneAssetManager::Instance()->LoadAssetHandle(one);
}

Task<> PvPMapManager::SelectTheme(int id, bool isHome) {
  // Each call takes a number. If choices 1 and 2 are made during a build, the first wakes to find
  // the counter at 2 and leaves, and the second is carried out.
  const int choice = ++themeChoices;
  co_await Until([&] { return !IsAlive() || !isInitializing; });
  if (!IsAlive() || choice != themeChoices) co_return;
  InitTheme(id);
  // Away from home only the props are laid out again; at home the editor reloads the whole island.
  if (!isHome) co_return co_await propManager->Init(true);
  if (const auto& editor = PlacementSystem::instance) co_await editor->ReloadMap();
}

Task<> PvPMapManager::PrepareTheme(int id, bool isNew) {
  // The old island has to go before a new one is laid out; a campaign has just listed its own
  // modules, which must stay.
  if (!isCampaign && !_spawnedModules.empty()) {
    ResetMap();
    co_await propManager->ResetProps();
  }
  // When isNew is false, a theme chosen earlier is kept and the id counts only if there is none
  // yet.
  if (isNew || !propManager->propConfig) InitTheme(id);
  co_await propManager->Init(true);  // an island uses up the points that its props are strewn on
  GoOn();
  // The bridge's model is named by the theme, so this cannot come before InitTheme.
  co_await LoadDataFromReference();
}

// ---- templates

void PvPMapManager::GoOn() const {
  // To be called after a wait and before members are used again; Build catches the exception and
  // logs a cancelled build, not an error.
  if (!IsAlive()) throw Cancelled();
}

Task<Node*> PvPMapManager::LoadTemplate(AssetId<Node> reference) {
  Node* model = co_await InSceneAssetManager::Instance()->LoadAssetAsync(reference);
  GoOn();
  co_return model;
}

Task<> PvPMapManager::LoadDataFromReference() {
  _bridgeReference = co_await LoadTemplate(propManager->propConfig->bridge);
  const auto* deck = _bridgeReference->Get<BoxCollider>();
  if (!deck) throw std::runtime_error(_bridgeReference->name + " needs a box collider as long as the bridge");
  // Half the size, since positions refer to the bridge's middle: a deck 6 long reaches 3 to either
  // side.
  _bridgeExtents = deck->Size() / 2.0f;
  // The ship is the same for every theme and is loaded once, while the bridge is fetched anew each
  // time.
  if (!_shipReference) _shipReference = co_await LoadTemplate(shipPrefab);
}

const ModuleEntry* PvPMapManager::FindVariant(const std::string& id) const {
  // The first match wins, and the general catalogue is searched before that for players. The
  // pointer leads into the catalogue's own list and holds only while that list is unchanged.
  for (const ModuleReference* catalogue : {moduleRef.Get(), playerModuleRef.Get()}) {
    if (!catalogue) continue;
    for (const auto* list : {&catalogue->castleVariants, &catalogue->frontierVariants, &catalogue->outskirtVariants})
      if (auto found = std::ranges::find(*list, id, &ModuleEntry::variantID); found != list->end()) return &*found;
  }
  return nullptr;
}

// ---- modules

Module* PvPMapManager::ModuleOfType(int type) const {
  for (const Ref<Module>& module : _spawnedModules)
    if (int(module->type) == type) return module.Get();
  return nullptr;
}

/// It is listed at once, so that a build that fails takes it away again.
Module* PvPMapManager::AddModule(Node& model, Vec3 position) {
  auto* module = Copy(model, position, model.Rotation(), node)->Get<Module>();
  module->tileRule = tileRule;
  _spawnedModules.push_back(module);
  ++_moduleCount;
  return module;
}

Task<Module*> PvPMapManager::SpawnModuleFromArray(std::vector<ModuleEntry> array, bool reparent, bool silent) {
  // The array was passed by value, so this leaves the catalogue whole. A silent call skips the
  // filter and draws from all map types.
  if (!silent) std::erase_if(array, [&](const ModuleEntry& one) { return int(one.moduleType) != _mapType; });
  if (array.empty()) throw std::runtime_error("no module has the map type " + std::to_string(_mapType));
  const ModuleEntry& drawn = array[size_t(engineRandom.Below(int(array.size())))];
  // Kept for InitModule, which writes it into the record so that a stored island finds the same
  // variant again.
  _moduleId = drawn.variantID;
  Node* model = co_await LoadTemplate(drawn.reference);
  const Ref<Module> module = AddModule(*model, startTransform->Position());
  module->InitSilent();
  // The count includes the module just added, so the first one stays at the start position.
  if (_moduleCount > 1) {
    const Vec3 landing = module->GetModuleSpawnPos();
    // The module is moved until its landing meets the far end of the bridge. With the bridge's
    // middle at z -20, a half length of 3 and a landing at 5, it goes to -28, and its landing then
    // lies at -23.
    module->node->SetPosition({landing.x + _bridgePos.x, 0, _bridgePos.z - _bridgeExtents.z - landing.z});
    module->CalculateSize();
  }
  // A silent call wants just the placed module, without the full setup that follows.
  if (silent) co_return module.Get();
  co_await module->Init(propManager);
  if (reparent) propManager->ReparentTiles(module->Tiles());
  co_return module.Get();
}

Task<> PvPMapManager::InitModule(std::vector<ModuleEntry> array, bool reparent) {
  Module* module = co_await SpawnModuleFromArray(std::move(array), reparent, false);
  const Vec3 place = module->node->Position();
  // The record keeps x and z as a flat pair; the overload for stored modules turns them back into
  // a position at height 0.
  _spawnedModuleDatas.push_back({{}, module->type, {place.x, place.z}, {}, _moduleId});
  // This is where the next module will be joined on. The last module gets a bridge too, and there
  // the ship lands.
  _bridgePos = module->GetRandomBridgePos(_bridgeExtents);
  SpawnBridge(_bridgePos);
}

Task<Module*> PvPMapManager::SpawnModuleFromGUID(Vec3 position, ModuleData data) {
  const ModuleEntry* variant = FindVariant(data.variantId);
  // An unknown variant is logged and not thrown, so the rest of a stored island is still built.
  if (!variant) {
    LogError("there is no module \"" + data.variantId + "\"");
    co_return nullptr;
  }
  Node* model = co_await LoadTemplate(variant->reference);
  // An island has at most one module of a type. The type is read from the template, so nothing has
  // been spawned yet that would have to be taken away.
  if (ModuleOfType(int(model->Get<Module>()->type))) {
    LogError("the island has a second module like " + data.variantId);
    co_return nullptr;
  }
  const Ref<Module> module = AddModule(*model, position);
  const Callback<Module&> onEnter(this, [this](Module& entered) { OnModuleEntered(entered); });
  co_await module->Init(data, propManager, onEnter);
  co_return module.Get();
}

Task<> PvPMapManager::InitModule(ModuleData data) {
  if (data.variantId.empty()) co_return;
  const Vec3 position(data.position.x, 0, data.position.y);
  const Module* module = co_await SpawnModuleFromGUID(position, data);
  if (!module) co_return;
  // The module's own type replaces the stored one, in case the two differ.
  data.type = module->type;
  _spawnedModuleDatas.push_back(std::move(data));
}

// ---- the landing

Vec3 PvPMapManager::LastBridge() const {
  Vec3 last = _bridgePositions.at(0);
  for (Vec3 bridge : _bridgePositions)
    if (bridge.z <= last.z) last = bridge;
  return last;
}

void PvPMapManager::SpawnShip() {
  // Needs the template from LoadDataFromReference. As a child of this node the ship is hidden
  // along with it.
  _spawnedShip = Copy(*_shipReference, LastBridge() + shipOffset, _shipReference->Rotation(), node);
}

// This replaces the landing place that was set in the fields.
void PvPMapManager::SetSpawnPosition() { playerSpawnPos = LastBridge() + spawnOffset; }

}  // namespace Varnholt
