#pragma once
#include "game/combat/attacks/damaging_zone.h"

namespace Varnholt {

/// The heat around a boulder.
class BoulderBurnTrigger : public DamagingZone {
public:
  void Init(float damage) { _damage = damage; }

private:
  bool CheckHitCondition(Collider& other, IDamageable*& target) const override;
  FIELDS(BoulderBurnTrigger)
};

}  // namespace Varnholt
