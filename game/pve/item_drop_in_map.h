#pragma once
#include "game/battle/loot/flying_loot.h"

namespace Varnholt {

/// A reward that has dropped in a battle.
class ItemDropInMap : public FlyingLoot {
public:
  std::function<void(ItemDropInMap&)> onComplete;

private:
  void Arrive() override;
  FIELDS(ItemDropInMap)
};

}  // namespace Varnholt
