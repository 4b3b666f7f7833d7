/*
 * Drives two developer tools for cards through their widgets: a browser that lists the cards of a
 * chosen kind, and a tester that lists a random offer. Both run on the rule, squad and frames of
 * TestOffer. The lists are built over several frames, so the helpers let frames pass before they
 * touch a widget or read a list. Cards are told apart by hero id and by how many there are.
 */
#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/drop_down.h"
#include "game/devtools/cards/rouge_like_random_rule_tester.h"
#include "game/devtools/cards/test_card_ui.h"
#include "game/devtools/cards/test_card_ui_controller.h"
#include "tests/battle/offer/test_offer.h"

using namespace Varnholt;

namespace {

struct CardTable : TestOffer {
  // The groups get different sizes, so that a list with the wrong or leftover cards shows in its
  // length as well as in its ids. Hero id 0 stands for cards of no hero.
  void Make(std::vector<Ref<BaseCard>>& cards, int heroId, int count) {
    for (int i = 0; i < count; ++i) {
      auto* card = NewAsset<CountedCard>();
      card->heroId = heroId;
      cards.push_back(card);
    }
  }
};

}  // namespace

TEST_CASE_FIXTURE(CardTable, "the browser shows the cards of the kind chosen last, and no others") {
  Make(rule.cardDb->classSupportCards, 0, 9);
  Make(rule.cardDb->arthurCards, 1, 4);
  Make(rule.cardDb->lunarCards, 2, 5);
  Make(rule.cardDb->neutralCards, 0, 1);
  Make(rule.cardDb->consumeableCards, 0, 2);
  auto& browser = *Copy(GetAsset<Node>("devtools/cards/card_browser"))->Get<TestCardUIController>();
  Link(browser, "cardDb", rule.cardDb.Get());
  browser.node->SetActive(true);
  Frame();
  const auto choose = [&](std::string_view name, int option) {
    Frame(3);  // the last list is still being built
    Seen(*browser.node, name)->Get<DropDown>()->SetValue(option);
  };
  const auto heroes = [&] {
    // Gives the list time to finish, since items are read from the nodes that exist at that
    // moment.
    Pass(1);
    std::vector<int> ids;
    for (BattleCardUI* item : browser.node->GetAllInChildren<BattleCardUI>())
      ids.push_back(static_cast<CountedCard&>(*item->CardData()).heroId);
    return ids;
  };

  CHECK(!Seen(*browser.node, "Hero"));
  choose("CardType", 1);
  // Four cards of hero 1: the parentheses make this a count and a value, not a list of two
  // numbers.
  CHECK(heroes() == std::vector(4, 1));
  // Switches to the nine support cards and back while lists are still being built, then to the
  // second hero; what was begun for the earlier choices must not show up among the five cards of
  // hero 2.
  choose("CardType", 0);
  choose("CardType", 1);
  choose("Hero", 1);
  CHECK(heroes() == std::vector(5, 2));
  choose("CardType", 2);
  CHECK(!Seen(*browser.node, "Hero"));
  // The third kind holds the neutral card and the two consumable ones together, 1 + 2 = 3.
  CHECK(heroes() == std::vector(3, 0));

  browser.SetHeroZeroDamage();
  for (int i = 0; i < 3; ++i) CHECK(Member(i).characterStasController->GetBasicDamage() == 0);
  // The first toggle hides both parts and the second brings them back.
  for (bool shows : {false, true}) {
    browser.ToggleVisual();
    CHECK(bool(Seen(*browser.node, "Top")) == shows);
    CHECK(bool(Seen(*browser.node, "Cards")) == shows);
  }
}

TEST_CASE_FIXTURE(CardTable, "the key Q lists an offer, and a tap gives a card to those who can take it") {
  MakeDeck(5);
  Node& list = *NewNode("List");
  auto& tester = *NewNode("Tester")->Add<RougeLikeRandomRuleTester>();
  Link(tester, "content", &list);
  Link(tester, "testCardUi", GetAsset<Node>("trials/test_card").Get<TestCardUI>());
  SetDeveloperRun(true);
  for (int press = 0; press < 2; ++press) {
    Keyboard::Press(Key::Q);
    Keyboard::Release(Key::Q);
    Frame(3);
    // Still three after the second press, so a new offer replaces the old one instead of adding to
    // it.
    CHECK(list.Children().size() == 3);
  }
  SetDeveloperRun(false);

  list.GetInChildren<Button>()->Click();
  int applied = 0, extras = 0;
  // Summed over the whole deck, because the offer may have drawn any three of the five cards.
  for (const auto& card : deck) applied += card->applied, extras += card->extras;
  CHECK((applied == 1 && extras == 1));  // the two others can't
}
