#pragma once
#include "engine/assets/asset.h"
#include "game/battle/loot/resource_type.h"

namespace Varnholt {

/// How heroes grow within a battle, and how loot is thrown.
class RoguelikeConfig : public Asset {
public:
  Map<ResourceType, float> dictValPerOrb;  // what one orb of experience, coins or souls is worth
  std::vector<float> experiences;          // from each level to the next; there are as many levels
  // How far things land from where they dropped: those three and items, orbs that act at once, splinters of buildings.
  float expSpawnRadius = 1, itemSpawnRadius = 1, resourceSpawnRadius = 1;
  float expHighestPosY = 1;  // of the first bounce

private:
  FIELDS(RoguelikeConfig, dictValPerOrb, experiences, expSpawnRadius, itemSpawnRadius, resourceSpawnRadius,
         expHighestPosY)
};

}  // namespace Varnholt
