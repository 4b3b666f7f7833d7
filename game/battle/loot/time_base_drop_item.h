#pragma once
#include "engine/scenes/component.h"
#include "game/battle/loot/resource_type.h"

namespace Varnholt {

struct TimeDropItemConfig {
  float dropTime = 0;  // seconds
  ResourceType resourceType = ResourceType::EXP;
  int amount = 0;  // of orbs
  float radiusFromPlayer = 0;
  FIELDS(TimeDropItemConfig, dropTime, resourceType, amount, radiusFromPlayer)
};

/// Drops orbs around the squad at fixed times of a stage.
class TimeBaseDropItem : public Component {
public:
  void OnFrame() override;

private:
  std::vector<TimeDropItemConfig> dropConfigs;  // the earliest first
  FIELDS(TimeBaseDropItem, dropConfigs)

  float timeCounter = 0;
};

}  // namespace Varnholt
