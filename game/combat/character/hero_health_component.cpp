/*
 * Lets a front layer, the shield unless a derived class says otherwise, take damage before the
 * inherited health. TakeDamage passes a blow through Absorb layer by layer and gives the rest to
 * HealthComponent, while ShowFrontLayer refills the bar whenever another layer comes to the front.
 */
#include "game/combat/character/hero_health_component.h"

#include "game/combat/character/health_ui.h"

namespace Varnholt {

void HeroHealthComponent::SetData(float health, BaseCharacterController& character) {
  HealthComponent::SetData(health, character);
  maxShield = health;
}

void HeroHealthComponent::GetShield(float shieldRate) {
  // With maxHp 100, 30 left and a rate of 0.4, the sum is 70, but the share of 0.5 caps it at 50.
  SetLayer(shield, std::min(shield.left + maxHp * shieldRate, maxHp * maxRateShied));
}

void HeroHealthComponent::SetLayer(HitLayer& layer, float amount) {
  layer = {amount, amount};
  ShowFrontLayer();
}

void HeroHealthComponent::ShowFrontLayer() {
  if (!healthUI) return;
  const HitLayer& front = FrontLayer();
  if (front.IsUp() && !(isInTut && isPassTut)) healthUI->InitShield(front.full);
  healthUI->UpdateShield(front.left, true);
}

float HeroHealthComponent::Absorb(float dmg) {
  HitLayer& front = FrontLayer();
  const float held = std::min(dmg, front.left);
  front.left -= held;
  // Once this layer is down, FrontLayer may give another with its own full amount, so the bar is
  // set up anew.
  if (!front.IsUp())
    ShowFrontLayer();
  else if (healthUI)
    healthUI->UpdateShield(front.left);
  return dmg - held;
}

void HeroHealthComponent::TakeDamage(float dmg, bool deadKnockBack, bool isCrit, IDamageable* attacker,
                                     bool applyKnockBack, bool isSkillDmg, bool) {
  if (!FrontLayer().IsUp())
    return HealthComponent::TakeDamage(dmg, deadKnockBack, isCrit, attacker, applyKnockBack, isSkillDmg, true);
  const bool hadShield = shield.IsUp();
  ShowPlayerHit(dmg);
  while (dmg > 0 && FrontLayer().IsUp()) dmg = Absorb(dmg);
  const bool hasBroken = hadShield && !shield.IsUp();
  if (dmg > 0) HealthComponent::TakeDamage(dmg, deadKnockBack, isCrit, attacker, applyKnockBack, isSkillDmg, false);
  // Listeners hear of the break only after health has taken the rest.
  if (hasBroken) onRunOut();
}

}  // namespace Varnholt
