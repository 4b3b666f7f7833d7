#pragma once
#include "engine/events/shared.h"
#include "game/data/shared_types.h"

namespace Varnholt {

struct HeroDieData {
  int heroId = 0, level = 0;
  GameRarity rarity = GameRarity::Common;
  Vec3 position{0};
};

/// For content that wants to tell of a hero's death.
class HeroDieEvent : public SharedEvent<HeroDieData> {
  FIELDS(HeroDieEvent)
};

}  // namespace Varnholt
