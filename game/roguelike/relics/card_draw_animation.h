#pragma once
#include "engine/scenes/component.h"
#include "engine/tweens/ease.h"
#include "game/core/names.h"

namespace Engine {
class Particles;
class Rectangle;
}  // namespace Engine

namespace Varnholt {

class CardRevealController;
struct RelicUnlockedData;

/// The show around a roll: five cards fly out face down and tremble, four of them go, and the fifth turns out to be the
/// relic. Its object is active as long as that can be seen.
class CardDrawAnimation : public Component {
public:
  /// With the level that the relic has now.
  void ShowRelicAnimation(const RelicUnlockedData& won);

private:
  Routine StartDrawSequence(RelicUnlockedData won);
  void CreatePentagonLayoutWithFly();
  std::vector<Vec2> Corners() const;
  Routine Tremble();
  void Choose(const Ref<Rectangle>& chosen);

  std::vector<Ref<Rectangle>> cardPlaceholders;  // five
  Ref<Particles> gathering;                      // light, until one is chosen
  Ref<CardRevealController> revealController;
  float spacingX = 160, spacingY = 170;
  float secondRowOffsetRate = 1, thirdRowOffsetRate = 0.6f;   // of spacingX
  float flyDuration = 0.4f, delayPlaceholderCardFly = 0.04f;  // seconds
  Ease flyEase = Ease::OutBack;
  FIELDS(CardDrawAnimation, cardPlaceholders, gathering, revealController, spacingX, spacingY, secondRowOffsetRate,
         thirdRowOffsetRate, flyDuration, delayPlaceholderCardFly, flyEase)
};

}  // namespace Varnholt
