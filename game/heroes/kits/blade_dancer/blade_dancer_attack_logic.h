#pragma once
#include "game/heroes/hero_attack_logic.h"

namespace Varnholt {

/// The dancer's blows: at one, or at all in a box before her.
class BladeDancerAttackLogic : public HeroAttackLogic {
public:
  /// `place` is the middle of the box, as she sees it.
  void CutAhead(Vec3 place, Vec3 halfExtents, float rateDmg);

private:
  Ref<Node> cutVfxPrefab;  // placed at her feet
  FIELDS(BladeDancerAttackLogic, cutVfxPrefab)
};

}  // namespace Varnholt
