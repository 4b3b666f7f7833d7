#include "game/combat/character/hero_health_component.h"

#include "game/combat/character/health_ui.h"

namespace Varnholt {

void HeroHealthComponent::SetData(float health, BaseCharacterController& character) {
  HealthComponent::SetData(health, character);
  maxShield = health;
}

void HeroHealthComponent::GetShield(float shieldRate) {
  currentShield = std::min(currentShield + maxShield * shieldRate, maxShield * maxRateShied);
  if (healthUI) healthUI->InitShield(currentShield);
}

void HeroHealthComponent::RemoveShield() {
  currentShield = 0;
  if (healthUI) healthUI->UpdateShield(0, true);
}

void HeroHealthComponent::TakeDamage(float dmg, bool deadKnockBack, bool isCrit, IDamageable* attacker,
                                     bool applyKnockBack, bool isSkillDmg, bool) {
  if (currentShield <= 0)
    return HealthComponent::TakeDamage(dmg, deadKnockBack, isCrit, attacker, applyKnockBack, isSkillDmg, true);
  currentShield -= dmg;
  ShowPlayerHit(dmg);
  if (currentShield > 0) {
    if (healthUI) healthUI->UpdateShield(currentShield);
    return;
  }
  if (currentShield < 0)
    HealthComponent::TakeDamage(-currentShield, deadKnockBack, isCrit, attacker, applyKnockBack, isSkillDmg, false);
  RemoveShield();
  onRunOut();
}

}  // namespace Varnholt
