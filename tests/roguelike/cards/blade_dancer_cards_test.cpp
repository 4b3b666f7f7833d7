// The cards as content has them, on the blade dancer's own kit.
#include "engine/format/number.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "tests/heroes/kits/kit_arena.h"

using namespace Varnholt;

namespace {

// The blade dancer's arena with its ground and card rule ready. Monsters are left to the tests,
// which can set stats.hp before placing them.
struct DancerWithCards : KitArena<BladeDancerController> {
  RoguelikeRandomRule& rule = *NewNode("Rule")->Add<RoguelikeRandomRule>();

  DancerWithCards() : KitArena("heroes/blade_dancer/blade_dancer_in_battle", 11, 1) {
    BuildGround();
    rule.cardDb = &GetAsset<CardDB>("cards");
  }
  // Stops the test at an unknown slug before the pointer is used, and at a card the hero cannot
  // take at that point of the list.
  void Take(const std::string& slugs) {
    for (const std::string& slug : SplitWords(slugs)) {
      BaseCard* card = rule.cardDb->GetCard(slug);
      REQUIRE_MESSAGE(card, slug);
      REQUIRE(card->CanApply(*hero));
      card->Apply(*hero, true);
      rule.ChooseCard(*card);
    }
  }
};

}  // namespace

// Compares two sets of cards by the total damage of one use. A card passes by hitting more
// monsters or by hitting harder, as long as the sum grows by more than a tenth.
TEST_CASE("each of the blade dancer's cards changes whom she hits, and how hard") {
  const std::vector<Vec2> places = {{0, 1.5f}, {1.2f, 1.8f}, {-1.6f, 4}, {3, 5.2f}, {0, 6}};
  // These lambdas capture nothing, so they convert to the plain function pointers that the rows
  // hold. One with a capture would not compile there.
  const auto cut = [](BladeDancerController& her) { her.NormalAttack(); };
  const auto throws = [](BladeDancerController& her) { her.skill1->UseSkill(); };
  const auto ring = [](BladeDancerController& her) { her.skill3->UseSkill(); };
  const auto dance = [](BladeDancerController& her) { her.UseUltimate(); };
  // In most rows the second set is the first with one card added. The rows for blade_fan and
  // shattered_moon instead set one card against four others taken together.
  const struct {
    const char *less, *more;
    void (*use)(BladeDancerController&);
  } rows[] = {
      {"", "twin_cut", cut},
      {"twin_cut", "twin_cut razor_waltz", cut},
      {"boomerang_blades", "boomerang_blades crescent_blades", throws},
      {"boomerang_blades", "boomerang_blades keen_blades", throws},
      {"boomerang_blades crescent_blades keen_blades restless_blades", "blade_fan", throws},
      {"chakram", "chakram second_ring", ring},
      {"chakram", "chakram biting_ring", ring},
      {"chakram second_ring biting_ring swift_ring", "shattered_moon", ring},
      {"war_dance", "war_dance shadow_dancers", dance},
      {"war_dance shadow_dancers", "war_dance shadow_dancers grand_finale", dance},
  };
  for (const auto& row : rows) {
    CAPTURE(std::string(row.more));
    // Builds a new stage for each set of cards, so neither cooldowns nor cards pass from one
    // measurement to the other.
    auto damageWith = [&](const char* cards) {
      DancerWithCards stage;
      stage.stats.hp = 100'000;
      std::vector<Ref<TestUnit>> monsters;
      // The second number of a place becomes z, as the height is 0.
      for (Vec2 place : places) monsters.push_back(&stage.Monster({place.x, 0, place.y}));
      stage.Take(cards);
      stage.Frame(2);
      row.use(*stage.hero);
      stage.Pass(8);
      float sum = 0;
      // Losses are counted from stats.hp, so it must not change once the monsters stand.
      for (const auto& monster : monsters) sum += stage.stats.hp - monster->Hp();
      return sum;
    };
    CHECK(damageWith(row.more) > damageWith(row.less) * 1.1f);
  }
}

// Three ways to the same numbers: two orders of the four cards, and full_moon alone. The evasion
// is the sum of moon_step's 40% and moonlit_veil's 25%. The checks at 5.2 and 5.7 seconds enclose
// the moment it ends, when it must fall back to exactly 0.
TEST_CASE("moon step's cards carry all of its numbers, in whatever order they come") {
  for (const char* cards : {"moon_step moonlit_veil moonlit_riposte waxing_moon",
                            "moon_step waxing_moon moonlit_riposte moonlit_veil", "full_moon"}) {
    CAPTURE(std::string(cards));
    DancerWithCards stage;
    stage.Take(cards);
    stage.hero->skill2->UseSkill();
    stage.Pass(5.2f);
    CHECK(stage.hero->GetEvasionRate() == doctest::Approx(0.65));
    stage.Pass(0.5f);
    CHECK(stage.hero->GetEvasionRate() == 0);
    CHECK(stage.hero->skill2->cooldown == doctest::Approx(6.5));
  }
}
