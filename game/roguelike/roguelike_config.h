#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

/// What lies on the ground of a battle to be picked up.
ENUM(ResourceType, EXP, COIN, WOOD, SOUL, HP, SPEED, REFRESH, ATTACK_SPEED, MAGNET, SHIELD, NOTHING)

/// How heroes grow within a battle.
class RoguelikeConfig : public Asset {
public:
  Map<ResourceType, float> dictValPerOrb;  // what one orb is worth
  std::vector<float> experiences;          // from each level to the next

private:
  FIELDS(RoguelikeConfig, dictValPerOrb, experiences)
};

}  // namespace Varnholt
