#pragma once
#include "game/combat/attacks/continuous_attack_box.h"

namespace Varnholt {

/// An area that does less to monsters of higher rank.
class AuraAttackBox : public ContinuousAttackBox {
protected:
  float GetDamageMultiplier(IDamageable& dmgAble) const override;

private:
  FIELDS(AuraAttackBox)
};

}  // namespace Varnholt
