/*
 * Ties the mesh to the scene: colliders become solids, and one mesh at a time is published in
 * `ground` for the free functions to ask. The surface that owns this mesh keeps it up to date in
 * OnLate. Obstacles only raise a shared flag, which that surface takes down before it gathers
 * their shapes anew.
 */
#include "engine/navigation/navigation.h"

#include "engine/physics/touching.h"
#include "engine/reflection/static.h"

namespace Engine {

constexpr int tilesInAFrame = 1;

static Static<Ground> ground;
static bool haveObstaclesChanged = false;

// The number also rises when the ground is taken away, and `patches` starts again at 0.
static void SetGround(std::shared_ptr<const NavMesh> mesh) { *ground = {std::move(mesh), ground->number + 1}; }
const Ground& CurrentGround() { return *ground; }

/// All obstacles, and what is walked on in these layers; the oldest first.
static std::vector<NavSolid> FindSolids(LayerMask layers) {
  std::vector<std::pair<uint32_t, NavSolid>> found;
  Bounds everywhere{Vec3(-1e6f), Vec3(1e6f)};
  Touching::Get().Near(everywhere, LayerMask::All(), [&](Collider& collider, const Body& body) {
    if (collider.IsTrigger()) return;
    const auto* obstacle = collider.Get<NavObstacle>();
    // A collider with a disabled obstacle is judged by its layer, like one without.
    if (obstacle ? obstacle->IsEnabled() : layers.Has(collider.node->GetLayer()))
      found.push_back({Touching::AgeOf(collider), {body, !obstacle}});
  });
  // Makes the order independent of how Near happens to find them.
  std::sort(found.begin(), found.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
  std::vector<NavSolid> solids;
  for (auto& [age, solid] : found) solids.push_back(solid);
  return solids;
}

void NavSurface::Build() {
  mesh = std::make_shared<NavMesh>(FindSolids(layers), settings);
  SetGround(mesh);
}

void NavSurface::OnLate() {
  // A surface whose mesh was replaced must not take down the flag meant for the current one.
  if (!mesh || ground->mesh != mesh) return;
  if (std::exchange(haveObstaclesChanged, false)) mesh->SetObstacles(FindSolids(LayerMask()));
  if (mesh->CatchUp(tilesInAFrame)) ++ground->patches;
}

void NavSurface::OnDisable() {
  if (mesh && ground->mesh == mesh) SetGround(nullptr);
  mesh = nullptr;
}

void NavObstacle::OnEnable() { haveObstaclesChanged = true; }
void NavObstacle::OnDisable() { haveObstaclesChanged = true; }
void NavObstacle::OnLate() {
  haveObstaclesChanged |= moveNumber != node->MoveNumber();
  moveNumber = node->MoveNumber();
}

std::optional<Vec3> NearestGround(Vec3 point, float within) {
  NavMesh::Spot spot = ground->mesh ? ground->mesh->Nearest(point, within) : NavMesh::Spot();
  return spot ? std::optional(spot.place) : std::nullopt;
}

bool IsOnGround(Vec3 point) { return ground->mesh && ground->mesh->Under(point, besideGround); }

Found<Vec3> FindPath(Vec3 from, Vec3 to) {
  static NavMesh::Way way;
  Found<Vec3> corners;
  if (!ground->mesh) return corners;
  const NavMesh& mesh = *ground->mesh;
  NavMesh::Spot start = mesh.Under(from, besideGround), end = mesh.Nearest(to, 10);
  if (!start || !end) return corners;
  // The way may stop short of the goal, so the corners lead to its real end.
  end = mesh.FindWay(start, end, way);
  mesh.FindCorners(start, end.place, way, corners);
  return corners;
}

}  // namespace Engine
