#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

class RhinoAnimatorController;

/// Gores, stomps and leaps, stands dazed after each charge, and heals when nobody strikes it for a while.
class RhinoBoss : public MeleeMonster {
public:
  RhinoAnimatorController& RhinoAnim() const;
  /// It crouches, and is in the air for about `duration`.
  void Jump(float duration, Vec3 pos, std::function<void()> onJumpAttack, std::function<void()> onJumpDone);

protected:
  bool PlacesItself() const override;

private:
  FIELDS(RhinoBoss)
};

}  // namespace Varnholt
