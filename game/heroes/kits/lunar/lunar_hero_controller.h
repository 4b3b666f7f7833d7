#pragma once
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

/// The archer.
class LunarHeroController : public BaseHeroController {
public:
  /// One of her arrows has hit somebody who lives on.
  virtual void CheckTargetOnDeadEyeAttack(IDamageable&) {}

private:
  FIELDS(LunarHeroController)
};

}  // namespace Varnholt
