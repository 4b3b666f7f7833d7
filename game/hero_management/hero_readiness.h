#pragma once
#include "game/core/names.h"

namespace Varnholt {

struct HeroData;

/// What the player can do for a hero now, and pay for. Nothing for one who trains or isn't theirs.
struct HeroReadiness {
  bool canBreakLimit = false;
  bool canLevelUp = false;

  static HeroReadiness Of(const HeroData& hero);
};

}  // namespace Varnholt
