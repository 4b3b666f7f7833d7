#pragma once
#include "game/combat/attacks/continuous_attack_box.h"

namespace Varnholt {

class ShieldBox;

/// A ray whose effects stay on those it burns. A shield that it meets saves its bearer, and sparks meanwhile.
class WormRayAttackBox : public ContinuousAttackBox {
public:
  void OnContactEnter(Collider& other) override;
  void OnContactExit(Collider& other) override;
  void OnLate() override;
  void OnDisable() override;

private:
  struct Sparks {
    Touched shield;
    Ref<Node> vfx;
  };

  void MeetShield(ShieldBox& shield, Collider& volume);
  void KeepPlaying(Node& vfx) const;
  void RemoveShieldVfx(const std::function<bool(const Touched& shield)>& which);

  FIELDS(WormRayAttackBox)

  std::vector<Sparks> shieldVfxs;
};

}  // namespace Varnholt
