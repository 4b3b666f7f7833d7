#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A path, a square or a pond: gives the renderer of its object a flat mesh around some lines. Its material reads from
/// `uv.x` how many metres a place lies inside.
class GroundPatch : public Component {
public:
  /// Below 0 outside.
  float Depth(Vec2 place) const;

  void OnWake() override;

private:
  std::vector<std::vector<Vec2>> lines;  // x and z; corners are rounded, a single point makes a disc
  float width = 2;
  FIELDS(GroundPatch, lines, width)
};

}  // namespace Varnholt
