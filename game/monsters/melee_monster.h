#pragma once
#include "game/monsters/base_monster.h"

namespace Varnholt {

/// Hits what stands in front of it.
class MeleeMonster : public BaseMonster {
public:
  void LogicOnAttackFrame() override;

private:
  FIELDS(MeleeMonster)
};

}  // namespace Varnholt
