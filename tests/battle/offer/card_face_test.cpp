/*
 * Puts cards on a copy of the card view and checks what can be read there: stars, kind, rarity,
 * the heroes served, the pictures and the size of the words. A case prepares the deck, the picks
 * and the hero data first and calls SetSkillData last, then looks at the nodes by name. Pictures
 * arrive some time after that call, so the cases about them let a second pass.
 */
#include "engine/ui/image_view.h"
#include "game/roguelike/views/slot_skill_battle.h"
#include "tests/battle/offer/test_offer.h"

using namespace Varnholt;

namespace {

struct CardOnTable : TestOffer {
  Node& view = *Copy(GetAsset<Node>("roguelike/lucky_wheel_card"), popup->node->Parent());
  CardFace& face = *view.Get<CardFace>();

  // Gives null while the image has no sprite, but the node itself must be visible, as it is used
  // unchecked.
  Sprite* PictureOn(std::string_view name) const { return Seen(view, name)->Get<ImageView>()->GetSprite().Get(); }
};

std::string AsRead(const std::string& text) {
  std::string read = PlainText(text);
  // A no-break space takes two bytes in UTF-8, hence the 2. With plain blanks, texts that differ
  // only in where a line may break compare as equal.
  for (size_t at; (at = read.find("\u00a0")) != read.npos;) read.replace(at, 2, " ");
  return read;
}

}  // namespace

TEST_CASE_FIXTURE(CardOnTable, "a card shows the stars that it would bring, a slot those that were reached") {
  struct Case {
    int startStar, picksBefore;
    CardRarity rarity;
    SubCardType kind;
    int stars, pulsing;
  };
  constexpr auto plain = CardRarity::Common;
  constexpr auto skill = SubCardType::BasicSkill;
  // A card promises its start star, plus the picks so far, plus one, and at most 5: 0 + 2 + 1 is
  // 3, and 0 + 7 + 1 is cut to 5. A start of -1 thus gives none. Mythic cards show all five,
  // Consume cards none. The highest star pulses only if the card was picked before.
  const Case cases[] = {{0, 0, plain, skill, 1, 0},
                        {1, 0, plain, skill, 2, 0},
                        {0, 2, plain, skill, 3, 3},
                        {0, 7, plain, skill, 5, 5},
                        {-1, 0, plain, skill, 0, 0},
                        {0, 1, CardRarity::Mythic, skill, 5, 5},
                        {0, 1, plain, SubCardType::Consume, 0, 0}};
  MakeDeck(std::size(cases));
  for (size_t i = 0; i < deck.size(); ++i) {
    CAPTURE(i);
    const Case& one = cases[i];
    CountedCard& card = *deck[i];
    card.starStar = one.startStar, card.cardRarity = one.rarity, card.subCardType = one.kind;
    for (int pick = 0; pick < one.picksBefore; ++pick) rule.ChooseCard(card);
    face.SetSkillData(deck[i]);
    Pass(0.4f);
    CHECK(StarsOn(view) == one.stars);
    CHECK(bool(Seen(view, "New")) == (one.picksBefore == 0));
    for (int star = 1; star <= one.stars; ++star)
      CHECK((Seen(view, "Star" + std::to_string(star))->Get<Graphic>()->Alpha() < 1) == (star == one.pulsing));
  }

  Node& slot = *Copy(GetAsset<Node>("roguelike/skill_slot"), view.Parent());
  // This card had two picks, so the third makes three stars. The slot shows these, where the card
  // would already promise a fourth.
  rule.ChooseCard(*deck[2]);
  slot.Get<SlotSKillBattle>()->SetData(*deck[2]);
  CHECK(StarsOn(slot) == 3);
}

TEST_CASE_FIXTURE(CardOnTable, "a card tells its kind, its chance and whom it serves") {
  MakeDeck(1);
  HeroCollectionDB::instance->Apply({}, {}, {}, {{{{{{.rateActiveSkill = 0.15f}}}}}}, {});
  deck[0]->cardTag = CardTag::Active_Chance;
  deck[0]->cardRarityVisual = CardRarity::Epic;
  face.SetSkillData(deck[0]);
  CHECK(TextOn(view, "Type") == "Active Chance 15%");
  CHECK(TextOn(view, "Rarity") == "Epic");
  CHECK(!Seen(view, "ClassHeroes"));

  // A mage isn't served by the card for knights, so this hero drops out and two portraits remain.
  Member(0).heroClassTypes = {HeroClassType::Mage};
  face.SetSkillData(NewAsset<BaseClassSupportCard>());  // for knights, while the hero's portrait still loads
  Pass(1);
  CHECK(PictureOn("TypeIcon") == &GetAsset<Sprite>("class_knight"));
  CHECK(PictureOn("Hero1") == &GetAsset<Sprite>("hero_ice_bear"));
  CHECK(Seen(view, "Hero2"));
  CHECK(!Seen(view, "Hero3"));
}

TEST_CASE_FIXTURE(CardOnTable, "a picture that loads late doesn't land on the next card") {
  MakeDeck(2);
  deck[0]->cardIconSprite = std::string("power_strike");
  face.SetSkillData(deck[0]);
  // Replaces the card before its picture has loaded. The second card has none, so anything on it
  // later would be the first one's; the end of the case proves that this picture does load.
  face.SetSkillData(deck[1]);
  Pass(1);
  CHECK(!PictureOn("Art"));
  face.SetSkillData(deck[0]);
  Pass(1);
  CHECK(PictureOn("Art") == &GetAsset<Sprite>("power_strike"));
}

TEST_CASE_FIXTURE(CardOnTable, "the words of every card fit on it in large letters, in every language") {
  Cards cards = GetAsset<CardDB>("cards").GetAllCards();
  cards.push_back(&GetAsset<BaseCard>("cards/once/resurrection"));
  // A rate of 1 makes the chances three digits long, a harder fit than the usual two.
  HeroCollectionDB::instance->Apply({}, {}, {}, {{std::vector(4, MultiArray<SkillData>{{{.rateActiveSkill = 1}}})}},
                                    {});
  // Goes through a copy, so that loading a dictionary can't disturb the loop.
  for (const std::string& language : std::vector(LocalizationManager::instance->SupportedList())) {
    LocalizationManager::instance->LoadDictionary(language);
    for (const Ref<BaseCard>& card : cards) {
      face.SetSkillData(card);
      // Runs the layout at once, so that the sizes and edges read below belong to this card and
      // not to the one before.
      Layout::Run();
      for (auto [name, smallest] : {std::pair("SkillName", 44), std::pair("Description", 38)}) {
        Label& label = *Seen(view, name)->Get<Label>();
        CAPTURE(label.Text());
        CHECK(label.Letters().Size() >= smallest);
      }
      // Large letters alone would not do: the whole description has to be there, and not a
      // shortened one.
      CHECK(AsRead(TextOn(view, "Description")) == AsRead(card->GetDescription()));
      CAPTURE(TextOn(view, "Type"));
      // The kind must end before the place begins that tells whom the card serves, which long
      // translations could otherwise run into.
      CHECK(AreaOf(*Seen(view, "Type")).WorldPoint(Vec2(1)).x <= AreaOf(*Seen(view, "Whom")).WorldPoint(Vec2(0)).x);
      if (const Node* served = Seen(view, "ClassHeroes"))
        CHECK(AreaOf(*served).WorldPoint(Vec2(1)).y <= AreaOf(*Seen(view, "Description")).WorldPoint(Vec2(0)).y);
    }
  }
}
