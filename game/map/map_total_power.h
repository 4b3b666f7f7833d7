#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// Shows the power of all that the player has placed on the island.
class MapTotalPower : public Component {
public:
  static int64_t OfOwnIsland();
  void OnUpdateBuildingTotalPower();

  void OnStart() override { OnUpdateBuildingTotalPower(); }
  void OnFrame() override { OnUpdateBuildingTotalPower(); }

private:
  Ref<Label> txtTotalBuildingPower;
  FIELDS(MapTotalPower, txtTotalBuildingPower)
};

}  // namespace Varnholt
