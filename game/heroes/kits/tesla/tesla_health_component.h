#pragma once
#include "game/combat/character/hero_health_component.h"

namespace Varnholt {

/// Tesla's health behind three layers: that of her overcharge, the robot's, then a shield.
class TeslaHealthComponent : public HeroHealthComponent {
public:
  Event<> onRunOutOfRobotHp;  // before what it couldn't hold goes on

  // As shares of her health.
  void SetOverchargeShield(float shieldRate) { SetLayer(overcharge, maxShield * shieldRate); }
  void SetRobotHealth(float rateHp) { SetLayer(robot, maxShield * rateHp); }
  void RemoveOverchargeShield() { SetLayer(overcharge, 0); }
  void RemoveRobotHealth() { SetLayer(robot, 0); }
  void TakeDamage(float dmg, bool deadKnockBack, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                  bool isSkillDmg, bool showDmgTxt = true) override;
  void Test() { TestGetShield(); }

private:
  HitLayer& FrontLayer() override;

  FIELDS(TeslaHealthComponent)
  METHODS(TeslaHealthComponent, Test)

  HitLayer overcharge, robot;
};

}  // namespace Varnholt
