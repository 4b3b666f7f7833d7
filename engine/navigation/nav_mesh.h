/// Ground to walk on and the ways over it. Nothing here knows of scenes.
#pragma once
#include "engine/navigation/nav_baker.h"

class dtNavMeshQuery;

namespace Engine {

class NavMesh {
public:
  /// Some polygon of the mesh, and a place on it; polygon 0 is none.
  struct Spot {
    Vec3 place{0};
    uint32_t polygon = 0;
    explicit operator bool() const { return polygon != 0; }
  };
  /// The polygons between two spots, the first one included.
  using Way = std::vector<uint32_t>;

  NavMesh(std::span<const NavSolid> solids, const NavSettings& settings);
  ~NavMesh();

  /// The obstacles among these replace those it had; the ground around them is renewed by `CatchUp`.
  void SetObstacles(std::span<const NavSolid> solids);
  /// Renews so many tiles at most. True when it did any: all spots and ways are void then.
  bool CatchUp(int mostTiles);

  Spot Nearest(Vec3 point, float within) const;
  /// The ground at a place, when there is any within `aside` and not much above or below.
  Spot Under(Vec3 point, float aside) const;
  /// As far as the ground goes, sliding along its edge. A way that begins at `from` then begins at the result.
  Spot Move(const Spot& from, Vec3 step, Way& way) const;
  /// Where somebody is now who stood at `from` and was put somewhere else. The way ahead is kept as far as it still
  /// fits.
  Spot Follow(const Spot& from, Vec3 place, float aside, Way& way) const;
  /// Gives where it ends: as near to `to` as one can walk.
  Spot FindWay(const Spot& from, const Spot& to, Way& way) const;
  /// The turns of a way; both ends are among them.
  void FindCorners(const Spot& from, Vec3 to, const Way& way, std::vector<Vec3>& corners) const;

private:
  struct Floor;
  const Floor& FloorOf(uint32_t polygon) const;
  void ReadFloors();
  void LeaveOutPockets();
  bool Cross(const Spot& from, Vec3 to, Way& crossed) const;
  void Straighten(const Spot& from, const Spot& to, Way& way) const;
  Vec3 OnGround(uint32_t polygon, Vec3 point) const;

  float height;
  NavBaker baker;
  NavMeshOwner mesh;
  std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> query;
  std::vector<std::vector<Floor>> floors;  // by numbers of tile and polygon
  std::vector<int> staleTiles;
};

}  // namespace Engine
