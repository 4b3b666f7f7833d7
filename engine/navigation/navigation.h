/// Where one can walk. There is one ground at a time: that of the surface built last.
#pragma once
#include "engine/base/found.h"
#include "engine/navigation/nav_mesh.h"
#include "engine/scenes/node.h"

namespace Engine {

/// Makes the ground from the solid colliders that stand on some layers. Nothing else shapes it.
class NavSurface : public Component {
public:
  /// At once, from what is there now. Agents go on upon the new ground.
  void Build();
  void OnLate() override;
  void OnDisable() override;

private:
  LayerMask layers{"Ground"};
  NavSettings settings;
  std::shared_ptr<NavMesh> mesh;
  FIELDS(NavSurface, layers, settings)
};

/// The colliders of its object take away the ground they stand on, whatever their layer. When it comes, goes or is
/// moved, the ground around it follows within a few frames.
class NavObstacle : public Component {
public:
  void OnEnable() override;
  void OnLate() override;
  void OnDisable() override;

private:
  FIELDS(NavObstacle)

  uint32_t moveNumber = 0;
};

/// The nearest point of the ground, if there is one within that distance.
std::optional<Vec3> NearestGround(Vec3 point, float within);
/// Whether the ground at this place has an edge somewhere: false off the ground.
bool IsOnGround(Vec3 point);
/// The turns of the shortest way, both ends included; as near to the goal as one can get. Empty off the ground.
Found<Vec3> FindPath(Vec3 from, Vec3 to);

constexpr float besideGround = 0.5f;  // who stands on the rim, where no mesh is, still stands on the ground

/// What agents walk on. Its number changes with every build; none without ground.
struct Ground {
  std::shared_ptr<const NavMesh> mesh;
  uint32_t number = 0;
  uint32_t patches = 0;  // how often obstacles have changed it since
};
const Ground& CurrentGround();

}  // namespace Engine
