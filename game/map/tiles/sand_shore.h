#pragma once
#include "engine/data/curve.h"
#include "engine/geometry/triangulation.h"
#include "engine/graphics/renderer.h"
#include "game/core/names.h"

namespace Varnholt {

class PropManager;

/// The beach around a module: a low mound a little wider than its rim.
class SandShore : public Component {
public:
  /// `rim` are the places (x, z) of the rim cells; `marker` is the module's type. Throws without a rim.
  void GenerateSand(std::vector<Vec2> rim, const Bounds& bounds, int marker, PropManager& propManager);
  /// In the world.
  std::vector<Vec3> GetSandVertices() const;

  Ref<MeshRenderer> sandFilter;
  Vec3 filterScale{1}, filterOffset{0};  // from the module's middle; y is the height itself
  float sandMargin = 0;                  // beyond the middles of the rim cells
  float sandHeight = 1;
  Curve falloff;  // 1 is the top; from 0 in the middle to 1.2 at the farthest point
  FIELDS(SandShore, sandFilter, filterScale, filterOffset, sandMargin, sandHeight, falloff)

private:
  void SortPoints(std::vector<Vec2>& rim) const;
  std::vector<Vec2> Outline(std::vector<Vec2> rim, Vec2 center) const;
  void AssignMeshFromData(const Triangulation& sand, const std::vector<Vec2>& outline);
};

}  // namespace Varnholt
