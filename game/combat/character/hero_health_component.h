#pragma once
#include "game/combat/character/health_component.h"

namespace Varnholt {

/// With a shield that takes damage first.
class HeroHealthComponent : public HealthComponent {
public:
  Event<> onRunOut;  // the shield broke

  float CurrentShield() const { return currentShield; }
  void SetData(float health, BaseCharacterController& character) override;
  void GetShield(float shieldRate) override;
  void RemoveShield() override;
  void TakeDamage(float dmg, bool deadKnockBack, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                  bool isSkillDmg, bool showDmgTxt = true) override;
  void TestGetShield() { GetShield(0.5f); }

private:
  float maxRateShied = 0.5f;  // of its health
  FIELDS(HeroHealthComponent, maxRateShied)
  METHODS(HeroHealthComponent, TestGetShield)

  float currentShield = 0, maxShield = 0;
};

}  // namespace Varnholt
