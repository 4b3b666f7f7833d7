#pragma once
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Varnholt {

/// The bar of a boss's health, which shakes at a hit and burns while the boss rages.
class BossHealthUIShake : public Component {
public:
  Ref<Bar> imgHP;
  std::vector<Ref<Node>> fires;

  /// One that still runs begins anew.
  void Shake();

  void OnWake() override;

private:
  float duration = 0.5f;  // seconds
  float strength = 10;
  int vibrato = 10;
  FIELDS(BossHealthUIShake, imgHP, fires, duration, strength, vibrato)

  Vec2 originalPos{0};
  Tween currentShake;
};

}  // namespace Varnholt
