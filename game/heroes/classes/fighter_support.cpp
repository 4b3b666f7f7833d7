/*
 * Turns damage received into attack speed: once a card has set the figures, damage adds up until
 * it reaches the set share of the owner's full health.
 */
#include "game/heroes/classes/fighter_support.h"

#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void FighterSupport::SetFighterData(float hpLoss, float percentSpeedGain) {
  Unlock();
  percentHPLoss = hpLoss;
  percenAtkSpeedGain = percentSpeedGain;
}

void FighterSupport::TakeDamage(float damage) {
  if (!isUnlock) return;
  damageReceived += damage;
  if (damageReceived < owner->MaxHP() * percentHPLoss) return;
  // What exceeds the mark is dropped: with 1000 health and a share of 0.1, a hit of 250 earns one
  // gain.
  damageReceived = 0;
  owner->IncreaseAtkSpeed(percenAtkSpeedGain, true);
}

}  // namespace Varnholt
