#pragma once
#include "engine/events/shared.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Rates a raid by how much of the base has been knocked down.
class StarSystem : public Component {
public:
  /// The share of all buildings' health that is gone; 0 where there are none.
  float GetPerHpBuilding() const;
  /// From 0 to 3.
  int CalculateStar() const;
  /// A hero still lives.
  bool IsWin() const;

private:
  FloatReference buildingDamagedAmountReference, totalBuildingHPReference;
  float perPass1Star = 0.4f, perPass2Star = 0.7f;
  FIELDS(StarSystem, buildingDamagedAmountReference, totalBuildingHPReference, perPass1Star, perPass2Star)
};

}  // namespace Varnholt
