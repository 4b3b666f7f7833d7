/*
 * Loads or creates the player's island and lets one building at a time hang in the air, move from
 * tile to tile and be put down or stored. Begin and ReloadMap lead to TakeIn, which sets canUpdate
 * and so opens the island to fingers. A press decides whether drags belong to the chosen building,
 * a release whether it was a tap, and the click then picks up or puts down. What hangs is
 * described by _curDataModel, which must be set before the preview moves; PlaceStructure and
 * StopPlacement both save and then reset.
 */
#include "game/buildings/editor/placement_system.h"

#include "engine/assets/files.h"
#include "engine/data/json.h"
#include "engine/figures/figure.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/window.h"
#include "engine/input/touch.h"
#include "engine/time/clock.h"
#include "engine/ui/graphic.h"
#include "game/backend/qov_app.h"
#include "game/buildings/base_building.h"
#include "game/buildings/editor/input_manager.h"
#include "game/buildings/editor/move_indicator.h"
#include "game/buildings/editor/preview_system.h"
#include "game/buildings/editor/ray_cast_object_detector.h"
#include "game/buildings/gold_mine/gold_mine_system.h"
#include "game/buildings/screens/building_overlay_ui.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/profile/island_ground.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/service_container.h"
#include "game/home/home_ui.h"
#include "game/map/cameras/base_camera_controller.h"
#include "game/map/map_config.h"
#include "game/map/module.h"
#include "game/map/pvp_map_manager.h"

namespace Varnholt {

using Qov::QovApp;

namespace {

constexpr Vec3 noSquad{0, -99, 0};
constexpr float veilTime = 0.2f;         // seconds
constexpr float besideFootprint = 0.5f;  // metres that a finger may miss it by
constexpr float longestSlip = 0.05f;     // of the screen's width, while a finger taps

IMapManagementService& OwnIsland() { return *ServiceContainer::instance->mapService; }

/// Where no squad finds a way from the sea to a castle, records are lost or damaged: nothing would stand there, however
/// often it is tried, or nobody be sent there.
bool HasLand() {
  const Bytes variants = PackedFile("tables/island_modules").value();
  const std::string_view text(reinterpret_cast<const char*>(variants.data()), variants.size());
  return IslandGround(FromJson<std::vector<IslandModule>>(text),
                      MapDataManagementService::ToFormation(OwnIsland().LoadMapData()))
      .HasWayThrough();
}

/// One whose record is lost or damaged is new, and finds a place when the island is built.
void EnsureCastle() {
  const std::shared_ptr<VnUserProfile>& profile = QovApp::Instance().profile;
  PlacedBuildings& owned = profile->buildings;
  auto castle = std::ranges::find(owned, castleId, &BuildingPlacementViewModel::buildingId);
  // A sound record is left alone, so a retry that comes through here again changes nothing.
  if (castle != owned.end() && castle->active && castle->module == ModuleType::Castle) return;
  if (castle == owned.end()) {
    int last = 0;
    // The new id is one above the highest in use: 8 after 3 and 7, or 1 when nothing is owned.
    for (const BuildingPlacementViewModel& one : owned) last = std::max(last, one.id);
    // The iterator has to be taken anew, since growing the list may invalidate the old one.
    castle = owned.insert(owned.end(), {{}, last + 1, castleId});
  }
  castle->active = true;
  castle->module = ModuleType::Castle;
  castle->position = {-1, -1};  // no cell
  OwnIsland().Setup(profile);
}

/// The buildings that stand, and those that wait in store.
PlacedBuildings AllBuildings(const PvPMapManager& map) {
  PlacedBuildings all = map.GetListBuildingsData();
  // Each record is copied, so that clearing `active` doesn't touch the player's own. Those that
  // stand are in the list already and are told apart by id.
  for (BuildingPlacementViewModel owned : *OwnIsland().GetListOwnedBuildings()) {
    if (std::ranges::count(all, owned.id, &BuildingPlacementViewModel::id)) continue;
    owned.active = false;
    all.push_back(owned);
  }
  return all;
}

}  // namespace

// ---- the island

void PlacementSystem::OnEnable() {
  InputManager& input = *InputManager::InstanceSafe();
  input.AddOnClick(this, [this] { OnClickCheck(); });
  input.AddOnMouseDown(this, [this] { OnMouseDown(); });
  input.AddOnMouseUp(this, [this] { OnMouseUp(); });
  // The offset in metres is ignored: OnMouseDrag works from the finger's pixel, to find the tile
  // below it through the camera that renders.
  input.AddMouseDragHandlerForBuildingPlacement(this, [this](Vec2) { return OnMouseDrag(); });
  pvPMapManager->onAssignBuilding.Add(this, &PlacementSystem::AddDictBuiltNum);
  pvPMapManager->onUnAssignBuilding.Add(this, &PlacementSystem::RemoveDictBuiltNum);
  pvPMapManager->SetGrid(camera->node->GetInChildren<MeshRenderer>(true));
  // An island that is there already is taken in here, and OnStart then leaves it alone; otherwise
  // OnStart begins to load it.
  if (pvPMapManager->Initialized()) TakeIn();
}

void PlacementSystem::OnStart() {
  buildingOverlay->camera = camera;
  buildingOverlay->canToggle = true;
  if (!pvPMapManager->Initialized()) Begin();
}

/// What hangs in the air is still where it was, as far as the player's records go.
void PlacementSystem::OnDisable() {
  // A StartPlacement that still waits for its form finds another number when it resumes, and gives
  // up.
  ++placements;
  canUpdate = false;
  if (const auto& input = InputManager::instance) {
    input->RemoveOnClick(this);
    input->RemoveOnMouseDown(this);
    input->RemoveOnMouseUp(this);
    input->RemoveMouseDragHandlerForBuildingPlacement(this);
  }
  if (!pvPMapManager) return;
  pvPMapManager->onAssignBuilding.RemoveAll(this);
  pvPMapManager->onUnAssignBuilding.RemoveAll(this);
}

// Loads the island on record, or makes one when the user isn't initialized or the land has no way
// through. The castle's record is mended first, so that both ways start with one. OfferRetry calls
// this again after a failure.
Task<> PlacementSystem::Begin() {
  LoadingFX::ToggleIfThere(true);
  EnsureCastle();
  const bool hasIsland = QovApp::Instance().isUserInitialized && HasLand();
  const bool stands = hasIsland ? co_await HandleMapLoading(true) : co_await InitMapTask();
  // Comes before the test of IsAlive, or the loading effect would stay when this component has
  // gone in the meantime.
  LoadingFX::ToggleIfThere(false);
  if (!IsAlive()) co_return;
  stands ? TakeIn() : OfferRetry();
}

/// The first island of a player, or one in place of a lost one. The backend has to know it before anything moves there.
Task<bool> PlacementSystem::InitMapTask() {
  OwnIsland().Setup(QovApp::Instance().profile);
  PvPMapManager& map = *pvPMapManager;
  // When only the backend failed, a retry finds the map generated and goes straight on to sending
  // it.
  if (!map.Initialized()) {
    if (!co_await map.GenerateMap(OwnIsland().LoadMapData().second, false) || !IsAlive()) co_return false;
    map.RepositionInitializeMap();
  }
  const MapData land = map.GetMapData();
  const std::shared_ptr<VnUserProfile> profile = co_await QovApp::Instance().profileService.SetupProfile(
      "", land.mapType, ModulesOf(land), land.bridgePositions, AllBuildings(map));
  // Without a profile from the backend the island counts as failed, even though the map stands,
  // and the player is offered a retry.
  if (!profile) co_return false;
  CoreAnalytic::SafeLogEvent(true, EventName::setup_map);
  OwnIsland().Setup(profile);
  co_return true;
}

Task<bool> PlacementSystem::HandleMapLoading(bool firstLoad) {
  const IslandMap island = OwnIsland().LoadMapData();
  // LoadMap may change the records themselves, so their text is kept from before it; a difference
  // afterwards is what calls for saving.
  const std::string records = ToJson(*OwnIsland().GetListOwnedBuildings());
  const bool stands = co_await pvPMapManager->LoadMap(island.first, island.second, false, firstLoad,
                                                      QovApp::Instance().profile->themeId);
  // A castle in the water has found ground.
  if (stands && IsAlive() && ToJson(*OwnIsland().GetListOwnedBuildings()) != records) Save();
  co_return stands;
}

Task<> PlacementSystem::ReloadMap() {
  // What hangs is put down and saved first, since the rebuild reads the records and would not know
  // its new place.
  PlaceStructure(true);
  ++placements;
  canUpdate = false;
  // Of two calls that overlap while the veil is drawn, the first holds 1 and finds 2 when it
  // resumes, so only the second goes on.
  const int rebuild = ++rebuilds;
  co_await ShowVeil(true);
  if (!IsAlive() || rebuild != rebuilds) co_return;  // the later one builds
  const bool stands = co_await HandleMapLoading(false);
  if (!IsAlive()) co_return;
  stands ? TakeIn() : OfferRetry();
}

Tween PlacementSystem::ShowVeil(bool isShown) {
  // An earlier fade-out must not reach its end, where it would switch off a veil that is to be
  // shown now. The node itself goes off only after a fade-out, so that both fades can be seen.
  veilFade.Stop();
  veil->node->SetActive(true);
  veilFade = Tween::Fade(veil, isShown ? 1 : 0, veilTime).InRealTime();
  if (!isShown) veilFade.OnEnd([this] { veil->node->SetActive(false); });
  return veilFade;
}

void PlacementSystem::OfferRetry() {
  NotificationController::instance->Initialize()
      .SetErrorTitle()
      .SetText(Localized("NOTIF_LOAD_FAILED"))
      .WithYesButton(Localized("RETRY"), {this, [this] { Begin(); }})
      .WithNoButton(Localized("BATTLE_HOME"), {HomeUI::Instance(), &HomeUI::ShowBattlePanel})
      .Show();
}

/// The island stands, and may be touched.
void PlacementSystem::TakeIn() {
  // Counted anew from what stands, so that ids from before a rebuild are dropped and buildings
  // placed before the listeners were added are included.
  dictBuiltIds.Clear();
  for (const Ref<Module>& module : pvPMapManager->GetAllModules())
    for (const Ref<BaseBuilding>& building : module->Buildings()) AddDictBuiltNum(building->id, building->buildingId);
  canUpdate = true;
  ShowVeil(false);
  pvPMapManager->SetActiveCapacityTexts(true);
  pvPMapManager->UpdateGridMats();
  pvPMapManager->SetGroupPosition(noSquad);
}

// ---- what stands on it

void PlacementSystem::AddDictBuiltNum(int id, int buildingId) {
  std::vector<int>& built = dictBuiltIds[buildingId];
  // An id counts once, however often it is told: the map's event and TakeIn may both report the
  // same building.
  if (std::ranges::count(built, id) == 0) built.push_back(id);
}

void PlacementSystem::RemoveDictBuiltNum(int id, int buildingId) { std::erase(dictBuiltIds[buildingId], id); }

int PlacementSystem::GetCurrentNum(int buildingId) const {
  const std::vector<int>* built = dictBuiltIds.Find(buildingId);
  return built ? int(built->size()) : 0;
}

bool PlacementSystem::CheckAlreadyBuilt(const BuildingPlacementViewModel& model) const {
  const std::vector<int>* built = dictBuiltIds.Find(model.buildingId);
  return built && std::ranges::count(*built, model.id) > 0;
}

void PlacementSystem::RefreshBuildingOverlay() { buildingOverlay->RefreshBuildingInfo(); }
void PlacementSystem::DisableBuildingOverlay() { buildingOverlay->TogglePanel(false); }

// ---- fingers

Camera* PlacementSystem::RenderCamera() const { return InputManager::instance->renderCam.Get(); }

/// The ground below one that hangs in the air counts as that one.
BaseBuilding* PlacementSystem::GetBuildingAtTouchPos() const {
  if (Touches().empty()) return nullptr;
  const Vec2 finger = Touches()[0].position;
  const std::optional<Vec3> ground = GroundAt(finger);
  if (previewSystem->previewObject && ground) {
    const Vec3 away = glm::abs(*ground - previewSystem->Place());
    // A size of 2 by 3 on tiles of 1 metre reaches 1.5 metres from the middle in x and 2 in z,
    // with the margin for the finger included.
    const Vec2 reach = Vec2(Int2(CurrentKind().size) * Int2(mapConfig->tileSize)) / 2.0f + besideFootprint;
    if (away.x < reach.x && away.z < reach.y) return previewSystem->previewObject.Get();
  }
  // The ray may hit a part of the model, so the building is looked for among its parents.
  const Node* hit = RayCastObjectDetector::CastFirstObjAtPos(finger, *camera, buildingLayerMask, camera->far);
  return hit ? hit->GetInParents<BaseBuilding>() : nullptr;
}

void PlacementSystem::OnMouseDown() {
  touchStart = Touches()[0].position;
  const BaseBuilding* building = canUpdate ? GetBuildingAtTouchPos() : nullptr;
  // Only the building chosen before can be dragged. A press on another one leaves the drag to the
  // camera, and the click at its end may choose that one.
  const bool isChosen = building && lastObjOnClick == building;
  InputManager::instance->isDraggingBuilding = isChosen;
  if (isChosen && _lastTile) {
    const Vec3 middle = pvPMapManager->GetCenterPosition(_lastTile->node->Position(), CurrentKind().size);
    // Keeps the gap between finger and middle, so that the building doesn't jump when the drag
    // begins: a middle at x = 500 under a finger at 460 gives 40, which OnMouseDrag adds back.
    _deltaMousePos = Vec2(RenderCamera()->ToScreen(middle)) - Touches()[0].position;
  }
}

/// A finger that came down on a button is no tap on what lies behind, nor is one that flicks the island along.
void PlacementSystem::OnMouseUp() {
  const auto start = std::exchange(touchStart, {});
  // On a screen 1000 pixels wide, a tap may slip by less than 50. As the start was emptied above,
  // a release without a press of its own is no tap.
  isTap = start && glm::distance(*start, Touches()[0].position) < longestSlip * float(Window::Size().x);
}

void PlacementSystem::OnClickCheck() {
  if (!std::exchange(isTap, false) || !canUpdate) return;
  const Ref<BaseBuilding> building = GetBuildingAtTouchPos();
  // A tap on the one that hangs already leaves it hanging.
  if (building && building == lastObjOnClick) return;
  if (!building) {
    PlaceStructure(true);
    return DisableBuildingOverlay();
  }
  // Must come before PickupBuilding, which overwrites the model and tile that this still needs.
  // With false the overlay stays open for the next building, and PickupBuilding replaces
  // lastObjOnClick.
  PlaceStructure(false);
  buildingOverlay->SelectBuilding(*building);
  PickupBuilding(*building);
}

bool PlacementSystem::OnMouseDrag() {
  if (!InputManager::instance->isDraggingBuilding) return false;
  // True takes the drag even when nothing can move, so that no later handler gets it.
  if (_buildingState == BuildingState::NONE || Touches().size() != 1) return true;
  if (Tile* tile = GetMapTile(Touches()[0].position + _deltaMousePos)) MoveTo(*tile);
  return true;
}

std::optional<Vec3> PlacementSystem::GroundAt(Vec2 pixel) const {
  const Ray sight = RenderCamera()->ToRay(pixel);
  // A sight that is level or climbs doesn't meet the ground ahead, and would divide by zero or
  // give a point behind the camera.
  if (sight.direction.y >= 0) return {};
  return sight.At(sight.origin.y / -sight.direction.y);
}

Tile* PlacementSystem::GetMapTile(Vec2 pixel) const {
  const std::optional<Vec3> ground = GroundAt(pixel);
  return ground ? pvPMapManager->GetTileAtPosition(*ground) : nullptr;
}

void PlacementSystem::MoveTo(Tile& tile) {
  // A finger that stays within one tile changes nothing, which spares the grid an update on each
  // drag. Over a tile that is out of the map the building waits at its last place.
  if (_lastTile == &tile || pvPMapManager->CheckObjectOutOfMap(_curDataModel.buildingId, tile)) return;
  UpdatePreviewPosition(tile);
}

// ---- what hangs in the air

const BuildingDataEntry& PlacementSystem::CurrentKind() const {
  return *ServiceContainer::instance->GetEntryById(_curDataModel.buildingId);
}

// Asks for the kind of module and for free cells, but not for space points, which its callers test
// in different ways.
static bool MayStand(const BuildingDataEntry& kind, const Tile& tile) {
  return std::ranges::count(kind.modulesCanPlace, tile.module->type) > 0 &&
         PvPMapManager::CanPlaceObjectAt(tile, kind.size);
}

/// As long as nothing hangs over it.
static bool HasRoomOn(const Tile& tile, const BuildingDataEntry& kind) {
  return tile.module->CheckPreviewCapacity(kind.spacePoints) && MayStand(kind, tile);
}

bool PlacementSystem::HasRoomFor(const BuildingDataEntry& kind) const {
  return std::ranges::any_of(pvPMapManager->GetAllModules(), [&](const Ref<Module>& module) {
    return std::ranges::any_of(module->Tiles(), [&](const Ref<Tile>& tile) { return HasRoomOn(*tile, kind); });
  });
}

/// The ground that the camera can't see for the buildings before it.
std::vector<Bounds> PlacementSystem::HiddenGround() const {
  const Vec3 sight = RenderCamera()->node->Forward();
  std::vector<Bounds> hidden;
  for (const Ref<Module>& module : pvPMapManager->GetAllModules())
    for (const Ref<BaseBuilding>& building : module->Buildings()) {
      const Figure* figure = building->GetRenderer();
      if (!figure) continue;
      Bounds& behind = hidden.emplace_back(figure->WorldBounds());
      // The way along the sight on which the top comes down to the ground: a top at 6 metres and a
      // sight of -0.6 in y give ten times the sight. It takes a camera that looks down.
      const Vec3 reach = sight * (behind.max.y / -sight.y);
      // The box is widened to hold itself and its shifted copy, so it may cover somewhat more
      // ground than is really hidden.
      behind.Include({behind.min + reach, behind.max + reach});
    }
  return hidden;
}

static float CommonGround(const Bounds& a, const Bounds& b) {
  // Boxes that lie apart give a negative extent, which becomes 0. Spans of 0 to 4 and 3 to 6 in x
  // with 2 metres shared in z give an area of 2; heights don't count.
  const Vec3 common = glm::max(glm::min(a.max, b.max) - glm::max(a.min, b.min), Vec3(0));
  return common.x * common.z;
}

/// The nearest to the middle of the screen that has room for it, in full sight. On an island without any, it hangs at
/// least where it can be seen.
Tile& PlacementSystem::FirstPlace() const {
  const BuildingDataEntry& kind = CurrentKind();
  const std::vector<Bounds> hidden = HiddenGround();
  const Vec2 size = Vec2(Int2(kind.size) * Int2(mapConfig->tileSize));
  // Also the answer when each tile is ruled out below.
  Tile* first = pvPMapManager->GetNearestCenterPoint(*RenderCamera()->node);
  const Vec3 middle = first->node->Position();
  auto rank = [&](const Tile& tile) {
    const Vec3 place = pvPMapManager->GetCenterPosition(tile.node->Position(), kind.size);
    const Vec3 half = Vec3(size.x, 0, size.y) / 2.0f;
    float unseen = 0;
    for (const Bounds& behind : hidden) unseen += CommonGround({place - half, place + half}, behind);
    // Tuples compare from the left and false comes before true: room decides first, then hidden
    // ground, then distance. A far tile in full sight beats a near one with 2 square metres
    // hidden, but a hidden one with room still beats any without.
    return std::tuple(!HasRoomOn(tile, kind), unseen, glm::distance(place, middle));
  };
  std::optional<decltype(rank(*first))> least;
  for (const Ref<Module>& module : pvPMapManager->GetAllModules())
    for (const Ref<Tile>& tile : module->Tiles()) {
      if (pvPMapManager->CheckObjectOutOfMap(kind.id, *tile)) continue;
      const auto here = rank(*tile);
      if (!least || here < *least) least = here, first = tile.Get();
    }
  return *first;
}

void PlacementSystem::UpdatePreviewPosition(Tile& tile) {
  const BuildingDataEntry& kind = CurrentKind();
  const bool mayStand = MayStand(kind, tile);
  _lastTile = &tile;
  // Has to come before CheckCapacity, which is asked with the building's own points already
  // counted. Where it may not stand, they count nowhere.
  CountOn(mayStand ? tile.module : Ref<Module>());
  previewSystem->UpdatePosition(pvPMapManager->GetCenterPosition(tile.node->Position(), kind.size),
                                mayStand && tile.module->CheckCapacity(), _buildingState != BuildingState::NONE);
  pvPMapManager->UpdateGridMats();
}

/// Its space points count on the part of the island where it may stand.
void PlacementSystem::CountOn(const Ref<Module>& module) {
  // Moving within one module changes nothing, so the points don't add up from tile to tile. A kind
  // of 3 points that crosses over takes 3 from the old module and adds 3 to the new one. Both
  // steps read CurrentKind, so the count must be settled before _curDataModel describes another
  // building.
  if (module == countedOn) return;
  if (countedOn) countedOn->UpdateCapacity(-CurrentKind().spacePoints);
  if (module) module->UpdateCapacity(CurrentKind().spacePoints);
  countedOn = module;
}

void PlacementSystem::PickupBuilding(BaseBuilding& building) {
  // Picking up a building calls off a new one whose form is still being loaded.
  ++placements;
  lastObjOnClick = &building;
  _curDataModel = {{}, building.id, building.buildingId};
  const BuildingDataEntry& kind = CurrentKind();
  previewSystem->StartShowingRemovePreview(building, kind.size, mapConfig->tileSize);
  // Kept so that PlaceStructure can bring the building back when it is let go where it can't
  // stand.
  pickupTile = pvPMapManager->GetTileAtPosition(building.Position());  // even one that was still flying stands by now
  pvPMapManager->MoveObject(kind, building);
  _buildingState = BuildingState::REMOVING;
  buildingPreview = building.node->name;
  timePreview = Time::Unscaled();
  CoreAnalytic::SafeLogEvent(false, EventName::building_moving_start,
                             {{EventParam::building_name, buildingPreview}, {EventParam::time_moving, 0.0f}});
  UpdatePreviewPosition(*pickupTile);
  moveIndicator->SetFollow(building.node, float(kind.size.x));
  building.ScaleUpDownOnTouch();
}

Task<> PlacementSystem::StartPlacement(std::optional<BuildingPlacementViewModel> model) {
  const BuildingDataEntry* entry = model ? ServiceContainer::instance->GetEntryById(model->buildingId) : nullptr;
  if (!entry || !canUpdate) co_return;
  const BuildingDataEntry& kind = *entry;
  // Taken before the wait and compared after it. A pickup, a reload, disabling or another
  // StartPlacement raises the counter meanwhile, and this one then ends without showing its form.
  const int placement = ++placements;
  const Ref<Node> form = co_await previewSystem->LoadForm(kind);
  if (!form || !IsAlive() || placement != placements) co_return;

  // Waits until the form is there, so that a failed load leaves the former building hanging. It
  // must precede the new _curDataModel, because putting the old one down still reads its kind.
  PlaceStructure(true);
  DisableBuildingOverlay();
  // Set after PlaceStructure, whose Reset would allow toggling again.
  buildingOverlay->canToggle = false;
  _curDataModel = *model;
  _buildingState = BuildingState::PLACING;
  timePreview = Time::Unscaled();
  buildingPreview = kind.name;
  CoreAnalytic::SafeLogEvent(false, EventName::building_moving_start, {{EventParam::building_name, buildingPreview}});
  // The new building counts as chosen at once, so the first press on it can already drag it.
  lastObjOnClick = &previewSystem->StartShowingPlacementPreview(*form, *model, pvPMapManager->node, mapConfig->tileSize,
                                                                OwnIsland().CastleLevel());
  // Ranked while its points count on no module, as HasRoomOn needs; UpdatePreviewPosition adds
  // them afterwards.
  Tile& place = FirstPlace();
  UpdatePreviewPosition(place);
  BaseCameraController::instance->LookAt(place.node->Position());
  moveIndicator->SetFollow(lastObjOnClick->node, float(kind.size.x));
}

// Puts down what hangs, or does no more than clear the choice when nothing does. The flag is false
// when another building is about to be chosen, and the overlay then stays.
void PlacementSystem::PlaceStructure(bool isClearLastObjOnClick) {
  const Ref<BaseBuilding> building = previewSystem->previewObject;
  if (!building) {
    if (isClearLastObjOnClick) lastObjOnClick = {};
    return;
  }
  if (!previewSystem->canPlace) {
    // One that was picked up goes back to its old tile. A new one has none, so it is taken off the
    // island with a message.
    if (!pickupTile) {
      NotificationController::instance->ShowToast(Localized("BUILDINGS_NO_ROOM"));
      return StopPlacement();
    }
    _lastTile = pickupTile;
  }
  building->node->SetPosition(pvPMapManager->GetCenterPosition(_lastTile->node->Position(), CurrentKind().size));
  pvPMapManager->PlaceObject(*building, *_lastTile);
  CoreAnalytic::SafeLogEvent(
      false, EventName::building_moving_done,
      {{EventParam::building_name, buildingPreview}, {EventParam::time_moving, float(Time::Unscaled() - timePreview)}});
  // Only forgotten, without taking points off as CountOn({}) would, since the building stays on
  // the island. Reset has the map refresh its space points right after.
  countedOn = {};
  previewSystem->Land();
  Save();
  Reset();
  if (!isClearLastObjOnClick) return;
  lastObjOnClick = {};
  DisableBuildingOverlay();
}

void PlacementSystem::StopPlacement() {
  if (!previewSystem->previewObject) return;
  // The points are taken back while _curDataModel still names the building that hangs.
  CountOn({});
  GoldMineSystem::RemoveGoldBuilding(_curDataModel.id);
  // The record is kept and only made inactive, so the building is still owned and waits in store.
  if (BuildingPlacementViewModel* record = OwnIsland().GetBuildingModel(_curDataModel.id)) record->active = false;
  pvPMapManager->RemoveBuilding(*previewSystem->previewObject);
  Save();
  Reset();
  DisableBuildingOverlay();
}

void PlacementSystem::Save() { OwnIsland().SaveBuildings(); }

// Ends each placement, whether put down or stored. By now countedOn must be empty, or the next
// CountOn would take the points of another kind from a module that no longer holds them.
// _curDataModel isn't cleared, so it means something only while a building hangs.
void PlacementSystem::Reset() {
  previewSystem->StopShowingPreview();
  moveIndicator->Hide();
  buildingOverlay->canToggle = true;
  buildingOverlay->HideInfoBtn();
  _lastTile = pickupTile = {};
  _buildingState = BuildingState::NONE;
  pvPMapManager->RefreshAllMapSpacePoint();
  pvPMapManager->UpdateGridMats();
}

}  // namespace Varnholt
