#pragma once
#include "engine/tweens/tween.h"
#include "game/economy/rewards/loot_card.h"

namespace Varnholt {

/// A card that can hardly wait: it shakes something until it has turned.
class LootCardLegendary : public LootCard {
public:
  void OnStart() override { onStart.Run(*node); }
  void StartShake();
  void EndShake();

private:
  Ref<Node> shakeTarget;
  float shakeDuration = 0.5f, shakeStrength = 8;  // seconds, units
  int shakeVibrato = 20;
  BoundCalls onStart;
  FIELDS(LootCardLegendary, shakeTarget, shakeDuration, shakeStrength, shakeVibrato, onStart)
  METHODS(LootCardLegendary, StartShake, EndShake)

  Tween _shake;
};

}  // namespace Varnholt
