#pragma once
#include "engine/events/shared.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class HealthComponent;

/// Warns of a hit that its hero can't take often: a heavy one, or any that leaves it weak.
class HitAlarm : public Component {
public:
  void OnStart() override;

private:
  void JudgeHit(float damage) const;

  Ref<HealthComponent> health;
  Ref<GameEvent> alarm;
  float heavyHit = 0.2f, weakBelow = 0.35f;  // shares of its whole health
  FIELDS(HitAlarm, health, alarm, heavyHit, weakBelow)
};

}  // namespace Varnholt
