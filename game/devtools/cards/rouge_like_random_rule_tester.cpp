/*
 * Draws an offer of cards for the set level from RoguelikeRandomRule at a key press and lists it,
 * with one copy of testCardUi for each card.
 */
#include "game/devtools/cards/rouge_like_random_rule_tester.h"

#include "engine/input/keys.h"
#include "game/devtools/cards/test_card_ui.h"
#include "game/roguelike/cards/roguelike_random_rule.h"

namespace Varnholt {

void RougeLikeRandomRuleTester::OnFrame() {
  if (!WasKeyPressed(Key::Q)) return;
  const Cards offer = RoguelikeRandomRule::Instance()->Get3Card(level, false, false);
  // Cleared before the new entries are added, since it destroys whatever content holds.
  for (Node* listed : content->Children()) Destroy(listed);
  for (const Ref<BaseCard>& card : offer) Copy(testCardUi, content.Get())->SetData(card);
}

}  // namespace Varnholt
