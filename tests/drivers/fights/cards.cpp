/*
 * Gives the squad named cards in the middle of a battle. Each slug is looked up, applied to the
 * squad and then reported as chosen, in the order written.
 */
#include "engine/format/number.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "tests/drivers/steps.h"

static void TakeCards(Testbed&, const Step& step) {
  using Varnholt::RoguelikeRandomRule;
  for (const std::string& slug : Engine::SplitWords(step.texts[0])) {
    Varnholt::BaseCard* card = RoguelikeRandomRule::GetCardData(slug);
    // Cards before an unknown slug have been taken by then.
    if (!card) throw Problem("this battle knows no card " + slug);
    card->ApplyToSquad(true);
    RoguelikeRandomRule::Instance()->ChooseCard(*card);
  }
}
static const StepForm takeCardsStep("take-cards SLUGS",
                                    "the squad gets them as if picked: take-cards wing_slash magnet", TakeCards);
