#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

/// What a hit can do to its target besides damage.
ENUM(SkillEffect, None, Stun, Knockback, Burn, Freeze, Slow, Root, Poison, Sprout)

}  // namespace Varnholt
