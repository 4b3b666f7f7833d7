#pragma once
#include "game/combat/character/health_component.h"

namespace Varnholt {

class ArthurHero;

/// Arthur's health behind two layers: that of his ultimate, then a shield. A hit that breaks one does nothing more.
class ArthurHeroHealthComponent : public HealthComponent {
public:
  using HealthComponent::SetData;
  /// `hpExtra` is the ultimate's layer, as a share of his health.
  void SetData(float health, float hpExtra, ArthurHero& character);
  void AddExtraHealth(float extraHealth) { rateExtraHP += extraHealth; }
  /// The share of each hit on the ultimate's layer that goes back to the attacker.
  void AddReflectRate(float reflectRate) { reflectDmgRate += reflectRate; }

  /// Puts the ultimate's layer up.
  void UseUltimate();
  /// Takes away what is left of it, and shows the shield in its place.
  void SetNormalHealthBar();

  void GetHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack,
              bool deadKnockBack = false, DamageData damageData = {}) override;
  void GetShield(float shieldRate) override;
  float GetCurrentHp() const override { return hp + extraHp; }
  void TestArthurGetExtraHealth() { GetShield(0.5f); }

private:
  void HitExtraLayer(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack);
  void HitShield(float dmg);

  float maxRateShied = 0.5f;  // the largest shield, as a share of `maxShield`
  FIELDS(ArthurHeroHealthComponent, maxRateShied)
  METHODS(ArthurHeroHealthComponent, TestArthurGetExtraHealth)

  Ref<ArthurHero> arthur;
  float extraHp = 0;
  float cacheAddedHP = 0;  // the part of it that the running ultimate gave
  float rateExtraHP = 0, reflectDmgRate = 0;
  float currentShield = 0;
  float currentMaxShield = 0;  // what it was at its last gain
  float maxShield = 0;         // his health when the battle began
};

}  // namespace Varnholt
