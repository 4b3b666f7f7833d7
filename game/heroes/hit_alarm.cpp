/*
 * Listens to its hero's health and raises an alarm for hits that are heavy or land on low health.
 */
#include "game/heroes/hit_alarm.h"

#include "game/combat/character/health_component.h"

namespace Varnholt {

void HitAlarm::OnStart() {
  health->onPlayerGetHit.Add(this, [this](IDamageable*, bool, float damage) { JudgeHit(damage); });
}

void HitAlarm::JudgeHit(float damage) const {
  // With the defaults and 1000 health, 200 damage is enough at any time; below a 0.35 share, 1 is.
  if (damage >= health->maxHp * heavyHit || (damage >= 1 && health->GetCurrentHpPercentage() < weakBelow))
    alarm->Raise();
}

}  // namespace Varnholt
