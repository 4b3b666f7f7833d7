#pragma once
#include "game/combat/attacks/continuous_attack_box.h"

namespace Varnholt {

/// Beside a boomerang: cuts while it flies, grinds while it halts.
class ChakramController : public Component {
public:
  /// Before the boomerang's own. The ticks of `totalTime` seconds add up to one cut.
  void SetData(float rateDmg, BaseCharacterController* character, const Ref<Node>& impactVfx, float interval,
               float totalTime);

  Ref<AttackBox> normalAttackBox;
  Ref<ContinuousAttackBox> continuousAttackBox;

private:
  void SetGrinding(bool on);

  FIELDS(ChakramController, normalAttackBox, continuousAttackBox)
};

}  // namespace Varnholt
