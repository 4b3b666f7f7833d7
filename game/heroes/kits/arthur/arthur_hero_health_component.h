#pragma once
#include "game/combat/character/hero_health_component.h"

namespace Varnholt {

class ArthurHero;

/// Arthur's health behind two layers: that of his ultimate, then a shield. A hit that breaks one does nothing more.
class ArthurHeroHealthComponent : public HeroHealthComponent {
public:
  using HeroHealthComponent::SetData;
  /// `hpExtra` is the ultimate's layer, as a share of his health.
  void SetData(float health, float hpExtra, ArthurHero& character);
  void AddExtraHealth(float extraHealth) { rateExtraHP += extraHealth; }
  /// The share of each hit on the ultimate's layer that goes back to the attacker.
  void AddReflectRate(float reflectRate) { reflectDmgRate += reflectRate; }

  /// Puts the ultimate's layer up, in place of an earlier one.
  void UseUltimate() { SetLayer(extraHp, maxHp * rateExtraHP); }
  /// Takes away what is left of it, and shows the shield in its place.
  void SetNormalHealthBar() { SetLayer(extraHp, 0); }

  void GetHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack,
              bool deadKnockBack = false, DamageData damageData = {}) override;
  float GetCurrentHp() const override { return hp + extraHp.left; }
  void TestArthurGetExtraHealth() { TestGetShield(); }

private:
  HitLayer& FrontLayer() override { return extraHp.IsUp() ? extraHp : HeroHealthComponent::FrontLayer(); }
  void HitExtraLayer(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack);

  FIELDS(ArthurHeroHealthComponent)
  METHODS(ArthurHeroHealthComponent, TestArthurGetExtraHealth)

  Ref<ArthurHero> arthur;
  HitLayer extraHp;
  float rateExtraHP = 0, reflectDmgRate = 0;
};

}  // namespace Varnholt
