/*
 * Passes damage through the layers from front to back. What one layer can't hold goes through
 * TakeDamage again, which picks the front layer anew, until none is up and the base class takes
 * the rest.
 */
#include "game/heroes/kits/tesla/tesla_health_component.h"

namespace Varnholt {

HeroHealthComponent::HitLayer& TeslaHealthComponent::FrontLayer() {
  return overcharge.IsUp() ? overcharge : robot.IsUp() ? robot : HeroHealthComponent::FrontLayer();
}

/// Each layer shows what reaches it; the shield only when it is the first.
void TeslaHealthComponent::TakeDamage(float dmg, bool deadKnockBack, bool isCrit, IDamageable* attacker,
                                      bool applyKnockBack, bool isSkillDmg, bool showDmgTxt) {
  const HitLayer& front = FrontLayer();
  if (!front.IsUp())
    return HeroHealthComponent::TakeDamage(dmg, deadKnockBack, isCrit, attacker, applyKnockBack, isSkillDmg);
  const bool isRobot = &front == &robot, isShield = !isRobot && &front != &overcharge;
  if (showDmgTxt || !isShield) ShowPlayerHit(dmg);
  const float more = Absorb(dmg);
  const bool hasBroken = !front.IsUp();
  if (isRobot && hasBroken) onRunOutOfRobotHp();
  // With 30 in overcharge and 50 in robot, a hit of 100 sends on 70, then 20. The false keeps a
  // shield behind them from showing that rest.
  if (more > 0) TakeDamage(more, deadKnockBack, isCrit, attacker, applyKnockBack, isSkillDmg, false);
  if (isShield && hasBroken) onRunOut();
}

}  // namespace Varnholt
