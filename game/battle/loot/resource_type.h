#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

/// The kinds of orbs. `NOTHING` stands among drop weights for the chance that none comes.
ENUM(ResourceType, EXP, COIN, WOOD, SOUL, HP, SPEED, REFRESH, ATTACK_SPEED, MAGNET, SHIELD, NOTHING)

/// It comes by the heap and is pulled from afar. Heroes must walk up to all others.
constexpr bool IsCounted(ResourceType type) {
  return type == ResourceType::EXP || type == ResourceType::COIN || type == ResourceType::SOUL;
}

}  // namespace Varnholt
