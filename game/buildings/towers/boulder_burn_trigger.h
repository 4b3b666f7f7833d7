#pragma once
#include "game/buildings/towers/damaging_zone.h"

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
