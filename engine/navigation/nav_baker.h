/// Turns solid bodies into ground to walk on.
#pragma once
#include "engine/physics/body.h"
#include "engine/reflection/type.h"

class dtNavMesh;

namespace Engine {

struct NavSolid {
  Body body;
  bool isWalkable = true;  // else it takes away what it stands on
};

/// For whom the ground is made, in metres and degrees.
struct NavSettings {
  float radius = 0.4f, height = 1.5f;
  float climb = 0.4f, slope = 45;
  float cell = 0.2f;  // finer is slower
  FIELDS(NavSettings, radius, height, climb, slope, cell)
};

struct FreeNavMesh {
  void operator()(dtNavMesh* mesh) const;
};
using NavMeshOwner = std::unique_ptr<dtNavMesh, FreeNavMesh>;

/// The ground is made in square tiles, each by itself: an obstacle that comes or goes costs only those around it.
class NavBaker {
public:
  NavBaker(std::span<const NavSolid> solids, const NavSettings& settings);
  ~NavBaker();

  int TileCount() const { return tiles.x * tiles.y; }
  /// Still without tiles. None when there is no ground.
  NavMeshOwner NewMesh() const;
  /// In place of the one that the mesh has there.
  void BakeTile(dtNavMesh& mesh, int tile) const;
  /// The obstacles among these replace all that it had. Gives the tiles that are no longer right.
  std::vector<int> SetObstacles(std::span<const NavSolid> solids);

private:
  class Planes;
  class Tile;
  Int2 TileAt(Vec3 point) const;

  NavSettings settings;
  std::vector<Planes> floors, obstacles;
  Bounds area;
  float cell = 1, step = 1;  // sizes across and up
  int border = 0;            // cells around a tile that have a say in it
  Int2 tiles{0, 0};
};

}  // namespace Engine
