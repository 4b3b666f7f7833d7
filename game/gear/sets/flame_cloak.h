/*
 * Splits a burning aura in two: the effect holds the numbers and the template, and the attack box,
 * copied around the hero, does the burning and keeps the marks.
 */
#pragma once
#include "game/combat/attacks/continuous_attack_box.h"
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

class FlameCloakAttackBox;

/// Burns whoever comes near.
class FlameCloak : public AuraEffect {
public:
  void SetData(const Value& parameters) override { Read(parameters, {"radius", "interval", "damagePerSec"}); }
  void Activate() override;

private:
  float damagePerSec = 0;  // of each hit, times the hero's damage
  // The template; Activate sets up its copy and leaves this one alone.
  Ref<FlameCloakAttackBox> auraBox;
  FIELDS(FlameCloak, damagePerSec, auraBox)
};

/// Whoever is inside bears a mark.
class FlameCloakAttackBox : public ContinuousAttackBox {
public:
  void SetData(float rateDmg, BaseCharacterController* character, float interval) override;
  void OnFrame() override;
  void OnDisable() override;

protected:
  bool CheckHitCondition(Collider& other, IDamageable*& dmgAble) override;
  void Interact(IDamageable& dmgAble) override;

private:
  struct Mark {
    Ref<Node> vfx;
    // Holds for one frame: cleared at its start and set again by Interact.
    bool isInside = false;
  };

  // Copied onto each target that gets a mark.
  Ref<Node> poisionLockVFX;
  FIELDS(FlameCloakAttackBox, poisionLockVFX)

  Map<Ref<IDamageable>, Mark> dictLockVFX;
};

}  // namespace Varnholt
