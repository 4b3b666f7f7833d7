// What every card of the game must be, whoever adds one.
#include <set>

#include "engine/data/json.h"
#include "game/core/texts/localization_manager.h"
#include "game/heroes/skills/base_hero_level_up_ability.h"
#include "tests/roguelike/cards/card_table.h"

using namespace Varnholt;

// The node is off while the component gets its texts and is switched on afterwards, so the manager
// is never active without them. Titles and descriptions are read after this.
static void LoadCardTexts() {
  Node& node = *NewNode("Texts");
  node.SetActive(false);
  node.Add<LocalizationManager>()->localizedTextData = &GetAsset<TextAsset>("localization");
  node.SetActive(true);
}

TEST_CASE("every card has a name, texts and a picture of its own, and can be reached") {
  CardTable table(0, {1});
  LoadCardTexts();
  Cards cards = table.db.GetAllCards();
  // The rule keeps the revival card apart from the database, so it is added here to pass the same
  // checks. Were it among the others too, its slug would count as taken twice.
  cards.push_back(table.rule->revivalCard);
  // One set serves four kinds of value. The prefix keeps them apart, so a title may equal a slug,
  // but two equal titles make insert report false.
  std::set<std::string> taken;
  for (const Ref<BaseCard>& card : cards) {
    CAPTURE(card->key);
    CHECK(taken.insert("slug " + card->slug).second);
    CHECK(taken.insert("id " + card->slugId).second);
    CHECK(taken.insert("picture " + card->cardIconSprite.Key()).second);
    CHECK(taken.insert("title " + card->Title()).second);
    // An underscore or an opening brace is what a raw text key or an unfilled placeholder would
    // leave behind.
    for (const std::string& text : {card->Title(), card->GetDescription()})
      CHECK_MESSAGE((!text.empty() && text.find_first_of("_{") == text.npos), text);
    CHECK(card->isConsumeableCard == (card->subCardType == SubCardType::Consume));
    // Limit break cards are exempt from the least weight of 10.
    const bool isOffered = std::ranges::count(table.db.heroLimitBreakCards, card) == 0;
    CHECK((!isOffered || card->randomWeight >= 10));
    if (card->cardRarity != CardRarity::Mythic) continue;
    REQUIRE(card->conditionCard);
    CHECK(card->conditionCard->rootSkillId == card->rootSkillId);
    const auto inLine = std::ranges::count(cards, card->rootSkillId, [](const auto& one) { return one->rootSkillId; });
    // inLine counts the mythic card itself along with the others of its root. A line of five
    // therefore needs a starStar of 0, and a line of three needs 2.
    CHECK(card->starStar + inLine == 5);
  }
  // Goes through the names of the enum, so a newly added hero class fails here until it has a
  // support card.
  for (const auto& [name, number] : TypeOf<HeroClassType>().names)
    CHECK_MESSAGE(table.db.GetClassSupportCard(HeroClassType(number)), name);
  for (const auto& step : table.db.GetHeroLevelUpAbilities(1)->descriptions)
    CHECK(Localized(step.description) != step.description);
}

// The texts are compared to the letter, including line breaks and the no-break space in "8 s".
// Some numbers are turned round for the reader: swift_strike's factor of 0.65 is shown as a
// cooldown of - 35%.
TEST_CASE("descriptions tell the card's own numbers") {
  CardTable table(0, {1});
  LoadCardTexts();
  for (auto [slug, text] : {std::pair{"sharp_steel_3", "Team ATK DMG + 30%"},
                            {"iron_fist_2", "Team normal ATK DMG + 50%"},
                            {"swift_strike", "Cooldown - 35%"},
                            {"searing_cross", "Damage + 60%"},
                            {"eager_wings", "Active rate<br>+ 40%"},
                            {"colossal_cross", "Effect SIZE<br>+ 100%"},
                            {"slash_storm", "Wing Slash without pause for 8\u00a0s"},
                            {"moon_step", "EVASION rate<br>+ 40% for 5s"},
                            {"moonlit_veil", "EVASION rate<br>+ 25%"},
                            {"razor_waltz", "splash DMG<br>+ 50%"},
                            {"blood_rage", "Attack speed<br>+ 8% for each<br>10% HP lost"}})
    CHECK(table.Card(slug).GetDescription() == text);
}

TEST_CASE("the card sheet holds each card's tuning, and nothing of limit breaks") {
  TestLoop loop;
  Map<std::string, std::string> params;
  // Parsing and writing the JSON again evens out its spacing, so the checks depend on keys, values
  // and their order.
  for (const CardExportRecord& row : GetAsset<CardDB>("cards").FetchAllCards())
    params[row.slug] = WriteJson(ParseJson(row.cardParam));
  CHECK(params["power_strike"] == "{}");
  CHECK(params["swift_cross"] == R"({"rate":0.65,"additionalCardType":1})");
  CHECK(params["shield_wall"] == R"({"percentBlockAttack":0.2})");
  CHECK_FALSE(params.Contains("fury"));
}
