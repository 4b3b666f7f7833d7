/*
 * Plays the draw of a relic that has already been decided. The placeholders fly from the middle to
 * the corners of a pentagon, shake harder and harder, and then one of them moves back to the
 * middle while the rest shrink away. CardRevealController takes over from there with the won
 * relic. The steps are held together by fixed waits and not by the ends of the tweens, so their
 * times depend on each other.
 */
#include "game/roguelike/relics/card_draw_animation.h"

#include "engine/particles/particles.h"
#include "engine/random/random.h"
#include "engine/tweens/tween.h"
#include "engine/ui/rectangle.h"
#include "game/roguelike/relics/card_reveal_controller.h"

namespace Varnholt {

// The chosen size equals firstSize in the reveal controller, so that the real card can take the
// placeholder's place without a jump.
constexpr float restingSize = 0.43f, chosenSize = 2 / 3.0f;  // of a whole card
constexpr int shakes = 10;
constexpr float shakeTime = 0.0583f, breath = 0.1667f;                          // seconds
constexpr float leaveTime = 0.333f, moveTime = 0.625f, beforeReveal = 0.2775f;  // seconds
constexpr float firstShake = 3, lastShake = 15;                                 // units
constexpr Tween::Shaking shaking{.vibrato = 40};

void CardDrawAnimation::ShowRelicAnimation(const RelicUnlockedData& won) {
  node->SetActive(true);
  // It may still be showing the relic of an earlier draw.
  revealController->node->SetActive(false);
  StartRoutine(StartDrawSequence(won));
}

// Takes the relic by value, because the routine goes on after the caller's reference may be gone.
Routine CardDrawAnimation::StartDrawSequence(RelicUnlockedData won) {
  CreatePentagonLayoutWithFly();
  // Until the last card has landed: with five cards and the default times 0.4 + 0.04 * 4 = 0.56
  // seconds.
  co_await RealSeconds(flyDuration + delayPlaceholderCardFly * float(cardPlaceholders.size() - 1));
  co_await Tremble();
  co_await RealSeconds(breath);
  // Which card is picked is only for show and has no influence on the relic.
  const Ref<Rectangle> chosen = cardPlaceholders[sharedRandom.Below(int(cardPlaceholders.size()))];
  Choose(chosen);
  // Shorter than moveTime on purpose of the handover: OutQuart has covered about nine tenths of
  // the way after 0.2775 of 0.625 seconds.
  co_await RealSeconds(beforeReveal);
  chosen->node->SetActive(false);
  revealController->ShowCard(won);
}

/// The first at the top, the others clockwise.
std::vector<Vec2> CardDrawAnimation::Corners() const {
  // By default the corners are (0, 170), (160, 0), (96, -170), (-96, -170) and (-160, 0). There
  // are five, so there must not be more placeholders than that.
  const float second = spacingX * secondRowOffsetRate, third = spacingX * thirdRowOffsetRate;
  return {{0, spacingY}, {second, 0}, {third, -spacingY}, {-third, -spacingY}, {-second, 0}};
}

void CardDrawAnimation::CreatePentagonLayoutWithFly() {
  const std::vector<Vec2> corners = Corners();
  for (size_t i = 0; i < cardPlaceholders.size(); ++i) {
    Rectangle& card = *cardPlaceholders[i];
    // An earlier draw hid the chosen card and shrank the others to nothing, so activity, size and
    // place are all set anew.
    card.node->SetActive(true);
    card.node->SetLocalScale(restingSize);
    card.SetAnchoredPosition(Vec2(0));
    Tween::MoveAnchored(&card, corners[i], flyDuration)
        .With(flyEase)
        .After(delayPlaceholderCardFly * float(i))
        .InRealTime();
  }
}

Routine CardDrawAnimation::Tremble() {
  for (int i = 0; i < shakes; ++i) {
    // Divided by shakes - 1 so that the last shake reaches the full 15: the first has 3, the
    // fourth 7.
    const Vec2 strength(Between(firstShake, lastShake, float(i) / (shakes - 1)));
    for (const Ref<Rectangle>& card : cardPlaceholders) Tween::Shake(card, strength, shakeTime, shaking).InRealTime();
    co_await RealSeconds(shakeTime);
  }
}

void CardDrawAnimation::Choose(const Ref<Rectangle>& chosen) {
  gathering->Stop();
  for (const Ref<Rectangle>& card : cardPlaceholders)
    if (card != chosen) Tween::Scale(card->node, 0, leaveTime).With(Ease::InBack).InRealTime();
  chosen->node->SetChildIndex(chosen->node->Parent()->ChildCount() - 1);  // in front of the others
  Tween::Scale(chosen->node, chosenSize, moveTime).With(Ease::OutQuart).InRealTime();
  Tween::MoveAnchored(chosen, Vec2(0), moveTime).With(Ease::OutQuart).InRealTime();
}

}  // namespace Varnholt
