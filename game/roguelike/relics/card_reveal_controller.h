#pragma once
#include "engine/scenes/component.h"
#include "engine/tweens/ease.h"
#include "game/roguelike/relics/relic_database.h"

namespace Engine {
class Button;
class Graphic;
class Label;
class Particles;
}  // namespace Engine

namespace Varnholt {

class RarityColor;
class RelicCardUI;

/// The relic that a roll has brought turns its face up. One that the player had already melts into it, and the two are
/// one level higher.
class CardRevealController : public Component {
public:
  /// With the level that it has now.
  void ShowCard(const RelicUnlockedData& won);

  void OnStart() override;
  void OnFrame() override;

private:
  Routine Reveal();
  Routine TurnFaceUp();
  Routine PlayUpgradeAnimation();
  Routine SlideApart();
  Routine Melt();
  void ShowRelicCardInfo();
  void Shine(const Ref<Particles>& burst);

  Ref<RelicCardUI> selectedCardUI, cardMerge;  // the one that was drawn, and the one the player had
  Ref<RarityColor> rarityColors;
  Ref<Graphic> light;  // in the colour of its rarity, from the moment it turns
  Ref<Node> infoBand;
  Ref<Label> txtCardInfo;
  Ref<Button> btnTapToClose;
  Ref<Particles> revealCardEffect, upgradeCardEffect;
  float scaleTime = 0.3f, rotateTime = 0.25f;  // seconds
  float mergeOffset = 200, scaleWhileMoving = 0.85f;
  float delayBeforeMerge = 0.6f, mergeScaleDuration = 0.25f;  // seconds
  Ease easeMerge = Ease::InBack;
  int delayBeforeStartUpgradeAnim = 1000;  // milliseconds
  float punchScale = 0.1f, punchDuration = 0.3f;
  FIELDS(CardRevealController, selectedCardUI, cardMerge, rarityColors, light, infoBand, txtCardInfo, btnTapToClose,
         revealCardEffect, upgradeCardEffect, scaleTime, rotateTime, mergeOffset, scaleWhileMoving, delayBeforeMerge,
         mergeScaleDuration, easeMerge, delayBeforeStartUpgradeAnim, punchScale, punchDuration)

  RelicUnlockedData won;
};

}  // namespace Varnholt
