#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Rectangle;
}

namespace Varnholt {

class HeroReveal;
class LootCard;

/// Turns the cards below it, one after the other, then reveals a hero. It begins by itself, with sample cards.
class LootAnimation : public Component {
public:
  void OnStart() override;

private:
  Routine TurnCards(std::vector<Ref<LootCard>> cards);

  Ref<Rectangle> shakeTarget;
  float delay = 0.2f;             // seconds after each card
  float delayAfterReveal = 0.5f;  // and after the last one
  Ref<HeroReveal> heroReveal;
  float shakeDuration = 0.2f, shakeStrength = 16;  // seconds, units
  FIELDS(LootAnimation, shakeTarget, delay, delayAfterReveal, heroReveal, shakeDuration, shakeStrength)
};

}  // namespace Varnholt
