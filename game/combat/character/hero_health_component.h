#pragma once
#include "game/combat/character/health_component.h"

namespace Varnholt {

/// With a shield that takes damage first; a kit may put layers of its own before that. What one can't hold goes on to
/// the next, and the bar shows the one in front.
class HeroHealthComponent : public HealthComponent {
public:
  Event<> onRunOut;  // the shield broke

  float CurrentShield() const { return shield.left; }
  void SetData(float health, BaseCharacterController& character) override;
  void GetShield(float shieldRate) override;
  void RemoveShield() override { SetLayer(shield, 0); }
  void TakeDamage(float dmg, bool deadKnockBack, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                  bool isSkillDmg, bool showDmgTxt = true) override;
  void TestGetShield() { GetShield(0.5f); }

protected:
  struct HitLayer {
    float left = 0, full = 0;
    bool IsUp() const { return left > 0; }
  };

  /// The first one that is up, or else the shield.
  virtual HitLayer& FrontLayer() { return shield; }
  /// In place of what was left of it; 0 takes it away.
  void SetLayer(HitLayer& layer, float amount);
  /// By the front layer; gives what that couldn't hold.
  float Absorb(float dmg);

  float maxShield = 0;  // its health when the battle began

private:
  void ShowFrontLayer();

  float maxRateShied = 0.5f;  // the largest shield, as a share of its full health
  FIELDS(HeroHealthComponent, maxRateShied)
  METHODS(HeroHealthComponent, TestGetShield)

  HitLayer shield;
};

}  // namespace Varnholt
