#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

/// Marks a circle that grows with the slime, rears up, and comes down on it.
class SteelSlimeStompSkill : public BaseSimpleMonsterSkill {
public:
  /// From the range that content gave it, however often it is asked.
  void ScaleRange(float factor);
  void UseSkill() override;

protected:
  void PutAway() override;

private:
  Routine Stomp();

  Ref<Node> stompVfx;
  float chargeTime = 1;  // seconds, where no phase says another
  FIELDS(SteelSlimeStompSkill, stompVfx, chargeTime)

  std::optional<float> authoredRange;
  Ref<AOEIndicator> mark;
};

}  // namespace Varnholt
