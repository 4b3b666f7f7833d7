#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A relic's level in stars. Higher levels than there are stars below this object show all of them.
class RelicCardStarGroup : public Component {
public:
  void SetStars(int count);
  /// The last of them lands late, before the player's eyes. A single one is there at once.
  void AnimateStar(int count);

private:
  Routine LandLast(Ref<Node> star);

  int delayAnimate1 = 500, delayAnimate2 = 500;  // milliseconds: until it gets its place, and until it lands there
  FIELDS(RelicCardStarGroup, delayAnimate1, delayAnimate2)
};

}  // namespace Varnholt
