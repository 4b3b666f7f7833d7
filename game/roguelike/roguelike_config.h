#pragma once
#include "engine/assets/asset.h"
#include "game/battle/loot/resource_orb_controller.h"

namespace Varnholt {

/// How heroes grow within a battle.
class RoguelikeConfig : public Asset {
public:
  Map<ResourceType, float> dictValPerOrb;        // what one orb is worth
  std::vector<float> experiences;                // from each level to the next
  float expSpawnRadius = 1, expHighestPosY = 1;  // how far and how high orbs are thrown

private:
  FIELDS(RoguelikeConfig, dictValPerOrb, experiences, expSpawnRadius, expHighestPosY)
};

}  // namespace Varnholt
