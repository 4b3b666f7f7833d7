#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Lets a monster stand in a castle. Whoever has one reaches farther from the start, until it has left a castle.
class InCastleComponent : public Component {
public:
  bool isInCastle = false;
  float bonusRangeWhenStandOnCastle = 3;  // metres

  float GetBonusAtkRangeInCastle() const { return bonusRangeWhenStandOnCastle; }

private:
  FIELDS(InCastleComponent, isInCastle, bonusRangeWhenStandOnCastle)
};

}  // namespace Varnholt
