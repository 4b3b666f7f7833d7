#pragma once
#include "game/monsters/base_monster.h"

namespace Varnholt {

/// Hits what stands in front of it.
class MeleeMonster : public BaseMonster {
public:
  /// From now on it leaps as its boss does; `jumpAOEWarning` is the template that marks where it will land.
  void SetDataJump(const JumpController& bossJumpController, const Ref<Node>& jumpAOEWarning);

  void LogicOnAttackFrame() override;
  void OnFrame() override;

private:
  FIELDS(MeleeMonster)
};

}  // namespace Varnholt
