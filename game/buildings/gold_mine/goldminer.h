#pragma once
#include "game/buildings/base_building.h"

namespace Varnholt {

/// A gold mine: at home it offers its gold once there is enough to be worth a tap.
class Goldminer : public BaseBuilding {
public:
  float generateResourceSpeed = 2;  // gold a second

  void ApplyBuildingStats(const BuildingConfig& config) override;

  void OnFrame() override;

private:
  Ref<Node> goldPanel;  // hides itself
  int minGoldToCollect = 200;
  FIELDS(Goldminer, generateResourceSpeed, goldPanel, minGoldToCollect)
};

}  // namespace Varnholt
