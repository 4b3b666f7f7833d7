// The cards as content has them, on Arthur's own kit.
#include "engine/format/number.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "tests/heroes/kits/lists.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

// Pairs Arthur's arena with a card rule. The base is built before the members, so arthur exists by
// the time rule is made. Take reads rule.cardDb, which the constructor has to set first.
struct ListsWithCards : Lists {
  RoguelikeRandomRule& rule = *NewNode("Rule")->Add<RoguelikeRandomRule>();

  ListsWithCards() { rule.cardDb = &GetAsset<CardDB>("cards"); }
  // Takes the cards from left to right, and each must pass CanApply on the hero as the cards
  // before it left him, so the order in the string matters. Apply changes the hero and ChooseCard
  // enters the card in the rule. Both are needed, as the tests read skill values from the one and
  // held cards and stars from the other.
  void Take(const std::string& slugs) {
    for (const std::string& slug : SplitWords(slugs)) {
      BaseCard* card = rule.cardDb->GetCard(slug);
      REQUIRE_MESSAGE(card, slug);
      REQUIRE(card->CanApply(*arthur));
      card->Apply(*arthur, true);
      rule.ChooseCard(*card);
    }
  }
};

}  // namespace

TEST_CASE("each of Arthur's cards changes whom he hits, and how hard") {
  // Place i belongs to loss i in the rows. The reach grows along the list: wide_sweep adds the
  // second spot, great_sweep the third, and earthbreaker gets to the fourth while leaving out the
  // third. The last spot, at -1.5, loses nothing in any row.
  const std::vector<Vec2> near = {{0, 1.5f}, {-1.5f, 2}, {2.9f, 1}, {0, 4.5f}, {0, -1.5f}};
  const std::vector<Vec2> far = {{0, 5.2f}, {0, 11}, {-4.5f, 6.5f}};
  const std::vector<Vec2> arms = {{0, 3}, {0, -2}, {5.5f, 0.6f}};
  using Use = void (ArthurHero::*)();
  const Use sword = &ArthurHero::NormalAttack, strike = &ArthurHero::UsePowerStrike, slash = &ArthurHero::UseWingSlash,
            cross = &ArthurHero::UseGrandCross, giant = &ArthurHero::ManualUseUltiamte;
  // Losses are compared exactly, and many follow from factors: power_strike deals 200,
  // mighty_strike makes it 200 * 1.5 = 300, and earthbreaker, which brings the line along, 200 *
  // 1.5 * 2 = 600.
  const struct {
    const char* cards;
    Use use;
    std::vector<Vec2> places;
    Floats losses;
  } rows[] = {
      {"", sword, near, {100, 0, 0, 0, 0}},
      {"wide_sweep", sword, near, {100, 100, 0, 0, 0}},
      {"wide_sweep great_sweep", sword, near, {100, 100, 100, 0, 0}},
      {"power_strike", strike, near, {200, 200, 0, 0, 0}},
      {"power_strike mighty_strike", strike, near, {300, 300, 0, 0, 0}},
      {"earthbreaker", strike, near, {600, 600, 0, 600, 0}},
      {"wing_slash", slash, far, {180, 0, 0}},
      {"wing_slash golden_wings", slash, far, {180, 180, 0}},
      {"wing_slash razor_wings", slash, far, {270, 0, 0}},
      {"archangel", slash, far, {405, 405, 405}},
      {"grand_cross", cross, arms, {270, 270, 0}},
      {"grand_cross searing_cross", cross, arms, {432, 432, 0}},
      {"grand_cross molten_cross", cross, arms, {590, 590, 0}},
      {"colossal_cross", cross, arms, {882, 882, 882}},
      {"justice_sword", giant, arms, {0, 0, 0}},
      {"justice_sword judgement", giant, arms, {400, 400, 0}},
      {"justice_sword sun_king", giant, arms, {2000, 2000, 0}},
  };
  for (const auto& row : rows) {
    CAPTURE(std::string(row.cards));
    ListsWithCards lists;
    // The largest loss in the table is 2000, so no monster dies and cuts a loss short.
    lists.stats.hp = 10'000;
    lists.BuildGround();
    lists.Take(row.cards);
    // The normal attack keeps its target, while the other rows clear it before the skill is used.
    // In the call, the outer brackets are needed because a call binds tighter than the member
    // pointer operator.
    const auto use = [&] {
      if (row.use != sword) lists.arthur->characterAttackLogic->ClearTargetAttack();
      (*lists.arthur.*row.use)();
    };
    const Floats losses = lists.Losses(row.places, use, 6);
    std::string seen;
    for (float loss : losses) seen += std::to_string(loss) + " ";
    CHECK_MESSAGE(losses == row.losses, seen);
  }
}

TEST_CASE("Arthur's other cards push, hasten and madden his skills") {
  ListsWithCards lists;
  ArthurHero& arthur = *lists.arthur;
  // The frenzy case measures five stretches of fighting on one monster, whose health must outlast
  // them all for the differences to mean anything. Each subcase runs this setup anew.
  lists.stats.hp = 1'000'000;
  lists.BuildGround();
  TestUnit& monster = lists.Monster();
  lists.Frame(2);

  SUBCASE("a learned skill is the next one used") {
    // No skill is used between the rounds, so those learned earlier are still unlocked, and the
    // newest must come before them. The first check also shows that no earlier card unlocked this
    // skill.
    for (auto [slug, skill] : {std::pair{"power_strike", arthur.skill1},
                               {"wing_slash", arthur.skill2},
                               {"grand_cross", arthur.skill3},
                               {"justice_sword", arthur.ultimateSkill}}) {
      CHECK(skill->IsLocked());
      lists.Take(slug);
      CHECK_FALSE(skill->IsLocked());
      CHECK(arthur.skillManager->GetSkillToUseThisTurn() == skill.Get());
    }
  }
  SUBCASE("the shockwave's distance is in tiles") {
    lists.Take("shockwave");
    arthur.UsePowerStrike();
    lists.Pass(1.2f);
    // Approx scales its tolerance by one plus the larger value, so 0.05 allows about 0.05 * 5.5 =
    // 0.28 either way.
    CHECK(monster.Position().z == Approx(1.5 + 3).epsilon(0.05));
  }
  SUBCASE("cooldowns and chances") {
    lists.Take("swift_strike swift_cross eager_wings");
    // The card multiplies the cooldown by 0.65, which gives 4 * 0.65 = 2.6.
    CHECK(arthur.skill1->cooldown == Approx(2.6));
    CHECK(arthur.skill3->cooldown == Approx(6.5));
    CHECK(arthur.skill2->GetRateActiveSkill() == Approx(1));
  }
  SUBCASE("a frenzy doubles his damage at least, and ends") {
    arthur.ChooseTargetAttack();
    // Measures the health lost in 8.5 seconds, a little longer than the 8 seconds a frenzy lasts.
    // A call made right after Take thus covers the frenzy, and the next call the time after it.
    // The calm value has to be taken before the first card.
    const auto damageIn8Seconds = [&] {
      const float before = monster.Hp();
      lists.Fight(8.5f);
      return before - monster.Hp();
    };
    const float calm = damageIn8Seconds();
    for (const char* slug : {"strike_frenzy", "slash_storm"}) {
      lists.Take(slug);
      CHECK(damageIn8Seconds() > 2 * calm);
      CHECK(damageIn8Seconds() < 1.5f * calm);
    }
  }
  // The inner subcases make this one run twice, each time with a new Arthur. Both end in the same
  // check that skill1 comes next.
  SUBCASE("a frenzy outlasts the giant, and one picked before the gate waits for the next stage") {
    lists.Take("strike_frenzy");
    SUBCASE("giant") { lists.BecomeGiant(), arthur.EndUltimate(); }
    SUBCASE("gate") { arthur.UnloadStuffWhenChangeStage(); }
    lists.Pass(1);
    CHECK(arthur.skillManager->GetSkillToUseThisTurn() == arthur.skill1.Get());
  }
}

// Of the line, shockwave and swift_strike were skipped, so they are filed just before
// earthbreaker, and mighty_strike is not repeated. The numbers prove the same for the effects: a
// second mighty_strike would raise the damage rate from 6 to 9, and a second swift_strike would
// lower the cooldown below 3.6.
TEST_CASE("a mythic card brings the cards of its line that were skipped, each once") {
  ListsWithCards lists;
  lists.Take("power_strike mighty_strike earthbreaker");
  std::string held;
  for (const Ref<BaseCard>& card : lists.rule.UnlockedCards()) held += card->slug + " ";
  CHECK(held == "power_strike mighty_strike shockwave swift_strike earthbreaker ");
  CHECK(lists.rule.GetSkillStar("power_strike", 0) == 5);
  CHECK(lists.arthur->skill1->skillData->rateDamage == Approx(2 * 1.5 * 2));
  CHECK(lists.arthur->skill1->cooldown == Approx(4 * 0.65 + 1));
}
