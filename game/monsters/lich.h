#pragma once
#include "game/monsters/ranged_bone_monster.h"

namespace Varnholt {

/// A summoner that shoots skulls.
class Lich : public RangedBoneMonster {
public:
  /// Meanwhile its idle clip waits.
  bool IsPreventInteruptAnim() const { return IsAttacking(); }

private:
  FIELDS(Lich)
};

}  // namespace Varnholt
