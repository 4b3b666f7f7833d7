#pragma once
#include "game/combat/base_character_controller.h"

namespace Varnholt {

/// The archer.
class LunarHeroController : public BaseCharacterController {
public:
  /// One of her arrows has hit somebody who lives on.
  virtual void CheckTargetOnDeadEyeAttack(IDamageable&) {}

private:
  FIELDS(LunarHeroController)
};

}  // namespace Varnholt
