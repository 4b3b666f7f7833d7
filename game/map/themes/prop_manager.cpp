/*
 * Loads a theme's models, places copies of them on and around the island, and finally merges and
 * batches them. Init draws flat candidate points; once the modules and bridges stand, these are
 * moved, filtered, cast onto the sand and used up by GenerateOuterProp. ReparentObjects then sorts
 * the pieces into groups for BatchObjects. Loading is asynchronous, so the coroutines share the
 * counter "resets": Forget raises it, and a load that began under an older number places nothing.
 */
#include "game/map/themes/prop_manager.h"

#include "engine/figures/figure.h"
#include "engine/graphics/meshes/static_batch.h"
#include "engine/graphics/painters/shore.h"
#include "engine/physics/physics.h"
#include "engine/random/same_chance.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/themes/poisson_disc_sampling.h"
#include "game/map/tiles/tile.h"

namespace Varnholt {

constexpr float usualModules = 3;
constexpr float treeTurn = 30;  // degrees to either side; the first kind turns freely
constexpr float dropHeight = 100;
constexpr uint64_t scatterSeed = 1;  // what lies around an island follows from its outline alone
constexpr float flowersOnRim = 0.7f, flowersInland = 0.45f, growthOffMiddle = 0.6f;  // shares of the cells; metres

// The list must not be empty; callers check that first.
template <class T>
static const T& AnyOf(const std::vector<T>& list) {
  return list[size_t(engineRandom.Below(int(list.size())))];
}

// The growth is shared by both sides: a box 10 wide grown by 1 is 11 wide and reaches 0.5 further
// at each end.
static Bounds Grown(const Bounds& box, Vec3 by) { return {box.min - by / 2.0f, box.max + by / 2.0f}; }
// Looks from above: the point's y is the world's z, and the box's own middle height makes the test
// of height pass.
static bool Covers(const Bounds& box, Vec2 point) { return box.Contains({point.x, box.Center().y, point.y}); }

// Takes the first renderer found. Without one the box has no size, so a pier made from such a
// model isn't shifted by half its length.
static Bounds SeenBounds(const Node& thing) {
  const Renderer* renderer = thing.GetInChildren<Renderer>(true);
  return renderer ? renderer->WorldBounds() : Bounds{thing.Position(), thing.Position()};
}

static void ReparentByList(const std::vector<Ref<Node>>& things, const Ref<Node>& parent) {
  for (const Ref<Node>& thing : things)
    if (thing && parent) thing->SetParent(parent.Get());
}

static void ClearParent(const Ref<Node>& parent) {
  if (!parent) return;
  for (Node* child : parent->Children()) Destroy(child);
}

// ---- a new island

static float ModulesOfIsland() {
  if (!PvPMapManager::Exists() || !PvPMapManager::Instance()->CurrentMapData) return usualModules;
  return std::clamp(float(PvPMapManager::Instance()->CurrentMapData->moduleDatas.size()), 1.0f, usualModules);
}

Task<> PropManager::Init(bool createParents) {
  isDoneInit = false;
  // Compared again after the wait: a reset in between means that this run belongs to an island
  // that is gone.
  const int begun = resets;
  std::vector<Ref<Node>> trees = co_await LoadRefFromList(propConfig->treeRefs);
  if (!IsAlive() || resets != begun) co_return;
  _treeRefs = std::move(trees);
  if (createParents) SetupParents();
  _spawnedBridges.clear(), spawnedInnerBridges.clear(), _detailPoints3D.clear();
  // Two modules instead of three shrink the region's second side to 2/3, for example from 30 to
  // 20.
  Vec2 region = propConfig->regionSize * Vec2(1, ModulesOfIsland() / usualModules);
  // Made only after the wait, so that no other routine can draw numbers between the seeding and
  // the two samplings.
  const SameChance chance(scatterSeed);
  _mainPoints = PoissonDiscSampling::GeneratePoints(propConfig->sampleRadius, region, propConfig->samples);
  _detailPoints = PoissonDiscSampling::GeneratePoints(propConfig->detailSampleRadius, region, propConfig->samples);
  isDoneInit = true;
}

// Ends the loads under way and drops the references, but destroys no nodes; ResetProps and
// ResetEditorProps do that themselves.
void PropManager::Forget() {
  ++resets;
  _spawnedOuterProps = {};
  sandFilters.clear();
  if (combinedSandFilter) combinedSandFilter->SetMesh(nullptr);
}

Task<> PropManager::ResetProps() {
  // Only the children go. The parents stay, and SetupParents uses them again.
  for (const Ref<Node>& parent : {_tileParent, _bridgeParent, _innerBridgeParent}) ClearParent(parent);
  for (const Ref<Node>& piece : {_spawnedSurround, _spawnedBackdrop, _spawnedThemeVFX, _outerParent}) Destroy(piece);
  for (const auto& [name, group] : _spawnedOuterProps)  // those of an unfinished island aren't under "Outer" yet
    for (const Ref<Node>& instance : group.instances) Destroy(instance);
  // Comes last, since it empties the groups that the loop above reads.
  Forget();
  co_return;
}

Task<> PropManager::ResetEditorProps() {
  Forget();
  for (Node* child : node->Children())
    if (child->tag != Tag("KeepInEditor")) DestroyNow(child);
  co_return;
}

Node* PropManager::CreateParent(const std::string& name) {
  Node* parent = NewNode(name, node);
  parent->isStatic = true;
  return parent;
}

void PropManager::SetupParents() {
  if (!_tileParent) _tileParent = CreateParent("Tiles");
  if (!_bridgeParent) _bridgeParent = CreateParent("Bridges");
  if (!_innerBridgeParent) _innerBridgeParent = CreateParent("InnerBridges");
}

Task<Node*> PropManager::LoadProp(AssetId<Node> reference) {
  if (reference.IsEmpty() || !AssetExists<Node>(reference.Key())) co_return nullptr;
  const int begun = resets;
  Node* model = co_await InSceneAssetManagerHelper::GetOrCreate()->LoadAssetAsync(reference);
  co_return IsAlive() && resets == begun ? model : nullptr;
}

// The list is taken by value, because the coroutine still reads it after a wait, when the caller's
// own may be gone. Models that can't be loaded are left out, so the result can be shorter than the
// list.
Task<std::vector<Ref<Node>>> PropManager::LoadRefFromList(std::vector<AssetId<Node>> list,
                                                          std::function<void(Node&)> onLoad) {
  std::vector<Ref<Node>> loaded;
  const int begun = resets;
  for (const AssetId<Node>& reference : list) {
    Node* model = co_await LoadProp(reference);
    // LoadProp gives null both for a missing asset and after a reset; this tells them apart, so
    // that only a missing asset is skipped.
    if (!IsAlive() || resets != begun) co_return std::vector<Ref<Node>>();
    if (!model) continue;
    if (onLoad) onLoad(*model);
    loaded.push_back(model);
  }
  co_return loaded;
}

// ---- single pieces

Node* PropManager::GenerateTree(Tile& cell) {
  if (_treeRefs.empty()) return nullptr;
  int kind = engineRandom.Below(int(_treeRefs.size()));
  Node* tree = Copy(*_treeRefs[size_t(kind)], cell.node->Position(), FromDegrees(Vec3(0)), cell.node);
  // Multiplies the template's own scale: a template at 2 with a drawn 0.5 ends at 1.
  if (!propConfig->treeScales.empty()) tree->SetLocalScale(tree->LocalScale() * AnyOf(propConfig->treeScales));
  float most = kind == 0 ? 360 : treeTurn;
  tree->SetRotation(TurnAbout(up, engineRandom.Float(-most, most)));
  if (propConfig->treeMaterial)
    for (Renderer* renderer : tree->GetAll<Renderer>()) renderer->SetMaterial(*propConfig->treeMaterial);
  return tree;
}

// Chance decides first whether the cell gets a plant, then which kind. If the theme has no figures
// of the drawn kind, the cell stays bare; the other kind isn't tried.
void PropManager::GenerateGrowth(Tile& cell, bool isOnRim) {
  if (!engineRandom.Chance(isOnRim ? flowersOnRim : flowersInland)) return;
  const auto* figures = propConfig->figures.Find(engineRandom.Chance(0.5f) ? "flower" : "tuft");
  if (!figures || figures->empty()) return;
  Node* plant = NewNode("Growth", cell.node);
  const Vec2 off = engineRandom.InDisc() * growthOffMiddle;
  plant->SetLocalPosition({off.x, 0, off.y});
  plant->SetLocalRotation(TurnAbout(up, engineRandom.Float(0, 360)));
  auto* figure = plant->Add<Figure>();
  figure->SetModel(&GetAsset<FigureModel>(AnyOf(*figures).Key()));
  figure->SetCastsShadow(false);
}

Task<> PropManager::GenerateSideBridge(Vec3 position, Vec3 direction, Ref<Node> parent) {
  Node* model = co_await LoadProp(propConfig->bridgeRef);
  // The parent may have been destroyed during the load, so it is checked only now.
  if (!model || !parent) co_return;
  Vec3 extents = SeenBounds(*model).Size() / 2.0f;
  // Moves the pier outward by half its length, so that its end, not its middle, meets the given
  // place. With a length of 6, an offset of 0.5 along x and a direction of -1 along x, it moves by
  // -3.5: the direction mirrors the x offset, while y and z stay the same on both sides.
  position += direction * extents.x + bridgeOffset * Vec3(direction.x, 1, 1);
  _spawnedBridges.push_back(Copy(*model, position, FromDegrees(Vec3(0)), parent.Get()));
}

Task<> PropManager::GenerateBackdrop(Vec3 position) {
  // Loads all the backdrops, though just one is placed. After a reset the list is empty, and
  // nothing is.
  std::vector<Ref<Node>> backdrops = co_await LoadRefFromList(propConfig->backdropRef);
  if (!backdrops.empty()) _spawnedBackdrop = Copy(*AnyOf(backdrops), position, FromDegrees(Vec3(0)), node);
}

Task<> PropManager::GenerateSurround(Vec3 position) {
  Node* model = co_await LoadProp(propConfig->surroundRef);
  if (!model) co_return;
  // GenerateCombinedSandMesh reads the height of this copy as the water line for the shore, so it
  // has to be placed before that.
  _spawnedSurround = Copy(*model, position + propConfig->surroundOffset, FromDegrees(Vec3(0)), node);
  _spawnedSurround->SetLocalScale(propConfig->surroundScale);
  if (auto* renderer = _spawnedSurround->Get<MeshRenderer>()) renderer->SetCastsShadow(false);
}

Task<> PropManager::GenerateThemeVFX(Vec3 position) {
  if (!useThemeVfx) co_return;
  if (Node* model = co_await LoadProp(propConfig->themeVFXRef))
    _spawnedThemeVFX = Copy(*model, position, FromDegrees(Vec3(0)), node);
}

// ---- what is strewn

void PropManager::RecenterPoints(Vec3 center) {
  for (std::vector<Vec2>* points : {&_mainPoints, &_detailPoints})
    for (Vec2& point : *points) point += Vec2(center.x, center.z) - propConfig->regionSize / 2.0f;
}

// Leaves main points outside the modules' grown boxes, and detail points in a ring around a
// module, clear of the bridges. The bridges must already stand, as their bounds are read here.
void PropManager::FilterPoints(const std::vector<Bounds>& modules) {
  std::vector<Bounds> obstacles;
  for (const auto* bridges : {&_spawnedBridges, &spawnedInnerBridges})
    for (const Ref<Node>& bridge : *bridges)
      if (bridge) obstacles.push_back(Grown(SeenBounds(*bridge), Vec3(1)));
  std::vector<Vec2> inRings;
  for (const Bounds& box : modules) {
    std::erase_if(_mainPoints, [&](Vec2 point) { return Covers(Grown(box, propConfig->boundsMargin), point); });
    for (Vec2 point : _detailPoints)
      if (Covers(Grown(box, propConfig->detailBoundsMargin), point) && !Covers(Grown(box, Vec3(1)), point) &&
          std::ranges::none_of(obstacles, [&](const Bounds& obstacle) { return Covers(obstacle, point); }))
        inRings.push_back(point);
  }
  _detailPoints = std::move(inRings);
}

void PropManager::CastPoints() {
  // Points are later drawn by their index, so a fixed order keeps the result free of the order in
  // which the modules came.
  std::ranges::sort(_detailPoints, {}, [](Vec2 point) { return std::pair(point.x, point.y); });
  for (Vec2 point : _detailPoints) {
    // Points that miss the sand, or meet it below the threshold, get no 3D point and so no prop.
    std::optional<RayHit> hit = Raycast({{point.x, dropHeight, point.y}, -up}, endless, propConfig->sandLayer);
    if (hit && hit->point.y >= propConfig->heightThreshold) _detailPoints3D.push_back({point.x, hit->point.y, point.y});
  }
}

template <class Point>
static Point TakeAny(std::vector<Point>& pool) {
  // The pool must not be empty, which TakePoint makes sure of. Taking the point out keeps a later
  // prop from drawing the same entry.
  auto drawn = pool.begin() + engineRandom.Below(int(pool.size()));
  Point point = *drawn;
  pool.erase(drawn);
  return point;
}

std::optional<Vec3> PropManager::TakePoint(const PropEntry& entry) {
  if (entry.useDetailPoints ? _detailPoints3D.empty() : _mainPoints.empty()) return {};
  // On the sand the height is added to the ground: 0.1 over sand at 1.2 gives 1.3. For a main
  // point below, it is the world height itself.
  if (entry.useDetailPoints) return TakeAny(_detailPoints3D) + up * entry.height;
  Vec2 point = TakeAny(_mainPoints);
  return Vec3(point.x, entry.height, point.y);
}

Task<> PropManager::GenerateOuterProp() {
  _outerParent = CreateParent("Outer");
  const int begun = resets;
  // Holds on to the config, so that the loop keeps its list even if propConfig is changed during a
  // load.
  const Ref<PropConfig> config = propConfig;
  for (const PropEntry& entry : config->outerProps) {
    std::vector<Ref<Node>> models = co_await LoadRefFromList(entry.refs);
    if (!IsAlive() || resets != begun) co_return;
    // Seeded anew for each entry, after its load, so that the time it took has no effect. The
    // points left vary the seed: 200 and 50 give 251, and after ten props 241.
    const SameChance chance(scatterSeed + _mainPoints.size() + _detailPoints3D.size());
    // Entries with the same name share one group and one parent.
    OuterPropInstance& group = _spawnedOuterProps[entry.name];
    if (!group.parent) group.parent = NewNode(entry.name, _outerParent.Get());
    for (int left = engineRandom.Int(entry.amountRange.x, entry.amountRange.y); left > 0 && !models.empty(); --left) {
      std::optional<Vec3> place = TakePoint(entry);
      // The pool has run dry, so the entry ends with fewer props than drawn.
      if (!place) break;
      Node& model = *AnyOf(models);
      Vec3 turn;
      for (int axis = 0; axis < 3; ++axis)
        turn[axis] = engineRandom.Float(entry.minRotation[axis], entry.maxRotation[axis]);
      // Stays directly under this node until ReparentObjects moves it into its group.
      Node* prop = Copy(model, *place, FromDegrees(turn), node);
      for (Renderer* renderer : prop->GetAllInChildren<Renderer>())
        renderer->SetCastsShadow(entry.castShadow), renderer->SetReceivesShadow(false);
      prop->SetLocalScale(entry.scale);
      group.instances.push_back(prop);
    }
  }
}

// ---- for speed

void PropManager::ReparentTiles(const std::vector<Ref<Tile>>& cells) {
  for (const Ref<Tile>& cell : cells)
    if (cell && _tileParent) cell->node->SetParent(_tileParent.Get());
}

void PropManager::ReparentObjects() {
  GenerateCombinedSandMesh();
  for (const auto& [name, group] : _spawnedOuterProps) ReparentByList(group.instances, group.parent);
  ReparentByList(_spawnedBridges, _bridgeParent);
  ReparentByList(spawnedInnerBridges, _innerBridgeParent);
}

void PropManager::GenerateCombinedSandMesh() {
  if (!combinedSandFilter) return;
  MeshData all;
  for (const Ref<MeshRenderer>& sand : sandFilters) {
    if (!sand || !sand->GetMesh()) continue;
    // Each piece is brought into world space, which fits because the combined object stands at the
    // origin.
    all.Add(sand->GetMesh()->Data(), sand->node->Matrix());
    // The piece is now part of the combined mesh and would otherwise be drawn twice.
    sand->node->SetActive(false);
  }
  // The shore has to read the mesh before it is moved away below.
  if (auto* shore = combinedSandFilter->Get<Shore>())
    shore->SetLand(all, _spawnedSurround ? _spawnedSurround->Position().y : propConfig->surroundOffset.y);
  combinedSandFilter->SetMesh(std::move(all));
  if (propConfig->groundMaterial) combinedSandFilter->SetMaterial(*propConfig->groundMaterial);
}

// Needs ReparentObjects first: a prop that isn't in its group yet would be left out of the batch.
void PropManager::BatchObjects() {
  for (const Ref<Node>& group : {_tileParent, _outerParent, _bridgeParent, _innerBridgeParent, _spawnedBackdrop})
    if (group) BatchStatic(*group);
}

void PropManager::SetGroupPosition(Vec3 position) {
  static const Parameter WorldPos("_WorldPos");
  // Set on the theme's tree material, not tree by tree.
  if (propConfig && propConfig->treeMaterial) propConfig->treeMaterial->SetVector(WorldPos, Vec4(position, 0));
}

}  // namespace Varnholt
