#pragma once
#include "game/combat/attacks/attack_box.h"
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

/// A whirlwind around the hero, which keeps everybody off.
class Tornado : public GetHitEffect {
public:
  void SetData(const Value& parameters) override;

protected:
  bool ActionOnGetHit(IDamageable* attacker) override;

private:
  float timeScale = 0, maxScale = 0;  // it grows so long, to that size
  float timeLive = 0;                 // seconds
  FIELDS(Tornado, timeScale, maxScale, timeLive)
};

/// Goes with its owner, and pushes away whoever is in it.
class TornadoGearEffectAttacker : public AttackBox {
public:
  void SetDataTornado(float timeScale, float maxScale, float timeLive);
  void EndTornado() { Destroy(node); }

  void OnStep() override;
  void OnContactStay(Collider& other) override;
  void OnFrame() override;

protected:
  void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) override;

private:
  Vec3 rotationSpeed{0, 100, 0};  // degrees a second
  FIELDS(TornadoGearEffectAttacker, rotationSpeed)
  METHODS(TornadoGearEffectAttacker, EndTornado)
};

}  // namespace Varnholt
