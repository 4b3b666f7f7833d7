#pragma once
#include "game/combat/attacks/continuous_attack_box.h"

namespace Varnholt {

/// Poisons and slows the characters who wade through it.
class PoisonPuddle : public ContinuousAttackBox {
public:
  void SetData(float rateDmg, BaseCharacterController* character, float interval) override;
  void SetSlowDownSpeed(float factor) { slowDownSpeed = factor; }

  bool isUnlockMythic = false;

protected:
  void Interact(IDamageable& dmgAble) override;
  bool CheckHitCondition(Collider& other, IDamageable*& dmgAble) override;

  float slowDownSpeed = 1;  // factor on their speed

private:
  FIELDS(PoisonPuddle, slowDownSpeed)
};

}  // namespace Varnholt
