#pragma once
#include "game/heroes/hero_attack_logic.h"

namespace Varnholt {

/// The dancer's blows: at one, or at all in a box before her.
class BladeDancerAttackLogic : public HeroAttackLogic {
public:
  bool CastNormalAttack(float multiplier = 1, bool canMiss = false) override;
  /// `place` is the middle of the box, as she sees it.
  void CutAhead(Vec3 place, Vec3 halfExtents, float rateDmg);

private:
  void Show(const Ref<Node>& vfxPrefab) const;

  Ref<Node> cutVfxPrefab, wideCutVfxPrefab;  // placed at her feet
  FIELDS(BladeDancerAttackLogic, cutVfxPrefab, wideCutVfxPrefab)
};

}  // namespace Varnholt
