#pragma once
#include "game/monsters/ranged_bone_monster.h"

namespace Varnholt {

/// The body of shamans and of their bosses.
class ShaMan : public RangedBoneMonster {
protected:
  /// Splits once it has flown as far as the shaman reaches.
  ArrowAttackBox* SpawnSplittingArrow(Vec3 direction, int pieces, float angle);

private:
  FIELDS(ShaMan)
};

}  // namespace Varnholt
