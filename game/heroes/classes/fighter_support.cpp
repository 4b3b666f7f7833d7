#include "game/heroes/classes/fighter_support.h"

#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void FighterSupport::SetFighterData(float percentHPLoss, float percentSpeedGain) {
  Unlock();
  percenAtkSpeedGain = percentSpeedGain;
  amontHPLoss = owner->MaxHP() * percentHPLoss;
}

void FighterSupport::TakeDamage(float damage) {
  if (!isUnlock) return;
  damageReceived += damage;
  if (damageReceived < amontHPLoss) return;
  damageReceived = 0;
  owner->IncreaseAtkSpeed(percenAtkSpeedGain, true);
}

}  // namespace Varnholt
