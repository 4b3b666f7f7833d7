#pragma once
#include "engine/events/shared.h"
#include "game/combat/character/damageable.h"

namespace Varnholt {

class BaseMonster;

/// How a monster takes a blow: it turns to the attacker, flinches, is pushed back a little, and then goes for the
/// nearest hero; a jump, a dash or a rage goes on as it is. It is switched on only while that lasts.
class HitResponseComponent : public Component {
public:
  bool isStopByGetHit = false;

  void HandleHit(IDamageable* attacker, bool applyKnockback);

  void OnWake() override;
  void OnFrame() override;
  void OnDisable() override { isStopByGetHit = false; }

private:
  bool CanReact() const;
  void StartHitStop();
  void ResumeAfterHitStop();

  float knockbackDist = 0.5f;
  Ref<FloatVariable> timeStopHitConfig;  // seconds of the stop, and of the push
  FIELDS(HitResponseComponent, knockbackDist, timeStopHitConfig)

  Ref<BaseMonster> monster;
  float stopHitTimeCounter = 0;
};

}  // namespace Varnholt
