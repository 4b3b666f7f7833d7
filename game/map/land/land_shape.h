#pragma once
#include "engine/graphics/meshes/mesh.h"
#include "engine/graphics/painters/shore.h"
#include "game/core/names.h"

namespace Varnholt {

/// What tools/plans.py has made of a plan, in no theme yet. Its key is that of the plan, with
/// "mirrored/" before it for one that has west and east exchanged.
class LandShape : public Asset {
public:
  struct Piece {
    MeshData mesh;
    bool castsShadow = false;
  };
  struct Prop {
    char kind[12];  // among the figures of a theme
    Vec3 place;
    float turn, scale;
    uint32_t pick;  // which of that kind
  };

  ShoreDistances shore;
  std::vector<Piece> pieces;
  std::vector<Prop> props;
  FIELDS(LandShape)
};

}  // namespace Varnholt
