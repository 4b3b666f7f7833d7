#pragma once
#include "game/combat/attacks/continuous_attack_box.h"

namespace Varnholt {

class ShieldBox;

/// A ray whose effects stay on those it burns. A shield that it meets saves its bearer, and sparks meanwhile.
class RayAttackBox : public ContinuousAttackBox {
public:
  void OnContactEnter(Collider& other) override;
  void OnContactExit(Collider& other) override;
  void OnLate() override;
  void OnDisable() override;

protected:
  /// It bears a shield that the ray touches.
  bool IsCovered(const IDamageable* dmgAble) const;

private:
  struct Sparks {
    Touched shield;
    Ref<Node> vfx;  // may be none
  };

  void MeetShield(ShieldBox& shield, Collider& volume);
  void KeepPlaying(Node& vfx) const;
  void RemoveShieldVfx(const std::function<bool(const Touched& shield)>& which);

  FIELDS(RayAttackBox)

  std::vector<Sparks> shieldVfxs;
};

/// A monster's ray: it burns a bearer again who steps into it anew, shield or not.
class WormRayAttackBox : public RayAttackBox {
  FIELDS(WormRayAttackBox)
};

}  // namespace Varnholt
