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

/// None when there is no ground.
NavMeshOwner BakeNavMesh(std::span<const NavSolid> solids, const NavSettings& settings);

}  // namespace Engine
