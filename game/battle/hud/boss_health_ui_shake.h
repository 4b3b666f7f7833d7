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

  /// One that still runs begins anew from where it is.
  void Shake();

  void OnWake() override;

private:
  float duration = 0.5f, returnDuration = 0.2f;  // seconds
  float strength = 10;
  int vibrato = 10;
  Ease returnEase = Ease::OutQuad;
  FIELDS(BossHealthUIShake, imgHP, fires, duration, returnDuration, strength, vibrato, returnEase)

  Vec2 originalPos{0};
  Tween currentShake, returnTween;
};

}  // namespace Varnholt
