#pragma once
#include "engine/scenes/node.h"
#include "game/core/names.h"

namespace Varnholt {

/// The flight of something lobbed: the higher of the two arcs that reach a point at a given speed. One that is too slow
/// falls short.
class HighArc {
public:
  HighArc() = default;
  HighArc(Vec3 start, Vec3 target, float speed, float gravity);

  /// Where it points now.
  Quat Heading() const { return LookRotation(velocity); }
  /// Seconds from its start until it has come down to that height above it.
  float TimeToComeDown(float rise) const;
  /// The way that it goes in these next seconds.
  Vec3 Advance(float seconds);

private:
  Vec3 velocity{0};
  float gravity = 0;
};

}  // namespace Varnholt
