#pragma once
#include "game/combat/attacks/continuous_attack_box.h"

namespace Varnholt {

/// Burning ground of a given size, for a given time.
class AreaAttackDmg : public ContinuousAttackBox {
public:
  using ContinuousAttackBox::SetData;
  /// `range` is in tiles. Without a `totalTime` it stays until somebody removes it.
  void SetData(float rateDmg, BaseCharacterController* character, const Ref<Node>& impactVfx, float totalTime,
               float itv, float range);
  /// It burns on, and harms nobody.
  void DisableCollider();
  void AutoDestroy() { Destroy(node); }
  /// Its particles live as long as it does.
  void SetTimeParticle();

private:
  FIELDS(AreaAttackDmg)
  METHODS(AreaAttackDmg, AutoDestroy)

  float timeActive = 0;
};

}  // namespace Varnholt
