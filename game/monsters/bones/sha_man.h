#pragma once
#include "game/monsters/ranged_bone_monster.h"

namespace Varnholt {

/// The body of shamans and of their bosses.
class ShaMan : public RangedBoneMonster {
  FIELDS(ShaMan)
};

}  // namespace Varnholt
