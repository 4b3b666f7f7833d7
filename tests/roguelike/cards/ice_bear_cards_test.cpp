// The cards as content has them, on the ice bear's own kit.
#include "engine/format/number.h"
#include "game/heroes/kits/ice_bear/ice_bear_hero_controller.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "tests/heroes/kits/kit_arena.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

// The ice bear's arena, ready for use: monsters placed after construction have 100,000 health, far
// above any loss expected here.
struct FloeWithCards : KitArena<IceBearHeroController> {
  RoguelikeRandomRule& rule = *NewNode("Rule")->Add<RoguelikeRandomRule>();

  FloeWithCards() : KitArena("heroes/ice_bear/ice_bear_in_battle", 10, 1) {
    rule.cardDb = &GetAsset<CardDB>("cards");
    stats.hp = 100'000;
    BuildGround();
  }
  BaseCard& Card(const std::string& slug) {
    BaseCard* card = rule.cardDb->GetCard(slug);
    REQUIRE_MESSAGE(card, slug);
    return *card;
  }
  // Applies the cards without asking CanApply, so the caller answers for a sensible order. Effects
  // go to the hero and the record to the rule, one card at a time.
  void Take(const std::string& slugs) {
    for (const std::string& slug : SplitWords(slugs)) {
      Card(slug).Apply(*hero, true);
      rule.ChooseCard(Card(slug));
    }
  }
};

}  // namespace

TEST_CASE("each of the bear's cards changes whom he hits, and how hard") {
  using Bear = IceBearHeroController;
  // One spot close by, one behind and one far ahead. wide_burst and great_meteor add the second,
  // tall_ice the third.
  const std::vector<Vec2> places = {{0, 2}, {0, -3.9f}, {0, 9.4f}};
  // Losses are in the order of places and must match exactly. The stronger cards multiply the
  // plain skill: biting_burst gives 150 * 1.5 = 225 and heavy_meteor 240 * 1.6 = 384.
  const struct {
    const char* cards;
    void (*use)(Bear&);
    Floats losses;
  } rows[] = {
      {"ice_burst", [](Bear& b) { b.UseIceBurst(); }, {150, 0, 0}},
      {"ice_burst wide_burst", [](Bear& b) { b.UseIceBurst(); }, {150, 150, 0}},
      {"ice_burst biting_burst", [](Bear& b) { b.UseIceBurst(); }, {225, 0, 0}},
      {"cold_snap", [](Bear& b) { b.UseIceBurst(); }, {585, 585, 0}},
      {"ice_meteor", [](Bear& b) { b.UseIceMeteor(); }, {240, 0, 0}},
      {"ice_meteor great_meteor", [](Bear& b) { b.UseIceMeteor(); }, {240, 240, 0}},
      {"ice_meteor heavy_meteor", [](Bear& b) { b.UseIceMeteor(); }, {384, 0, 0}},
      {"ice_missiles", [](Bear& b) { b.ultimateSkill->UseSkill(); }, {240, 0, 0}},
      {"ice_missiles tall_ice", [](Bear& b) { b.ultimateSkill->UseSkill(); }, {240, 0, 240}},
  };
  for (const auto& row : rows) {
    CAPTURE(std::string(row.cards));
    FloeWithCards floe;
    floe.Take(row.cards);
    const Floats losses = floe.Losses(places, [&] { row.use(*floe.hero); }, 3);
    std::string seen;
    for (float loss : losses) seen += std::to_string(loss) + " ";
    CHECK_MESSAGE(losses == row.losses, seen);
  }
}

// early_winter is held already, so it keeps its first place and is not repeated, while the three
// skipped cards come in before endless_winter. The final duration, attack factor and aura size
// must hold after all of them have been applied.
TEST_CASE("the endless winter brings its line, and keeps its own numbers") {
  FloeWithCards floe;
  floe.Take("early_winter endless_winter");
  std::string held;
  for (const Ref<BaseCard>& card : floe.rule.UnlockedCards()) held += card->slug + " ";
  CHECK(held == "early_winter ice_force winter_wind long_winter endless_winter ");
  CHECK(floe.hero->skill1->skillData->timeActiveSkill == 9);
  floe.hero->UseIceForce();
  // At 0.7 seconds the skill is well within its 9 seconds, so factor and aura can be read at work.
  floe.Pass(0.7f);
  CHECK(floe.hero->SkillAttackFactor() == 1.5f);
  CHECK(floe.hero->node->FindChild("IceForce/Aura")->LocalScale() == Vec3(1.5f));
}

// The first round takes the mythic card and notes what CardsOfRun would keep. The second starts a
// new bear from that note alone. Cards lost or applied twice on the way would show in the cooldown
// or the count.
TEST_CASE("a continued run has the same skills, also when a mythic card had brought its line") {
  std::string kept = "ice_meteor hailstorm";
  std::vector<std::pair<float, size_t>> seen;  // seconds between two meteors, and how many cards are held
  for (int start = 0; start < 2; ++start) {
    FloeWithCards floe;
    // Hands over the list and empties it in one step, so the loop below collects this round's
    // cards and does not append to the old ones.
    floe.Take(std::exchange(kept, ""));
    for (const Ref<BaseCard>& card : floe.rule.CardsOfRun()) kept += card->slug + " ";
    seen.emplace_back(floe.hero->skill3->cooldown, floe.rule.UnlockedCards().size());
  }
  CHECK(seen[0] == seen[1]);
}
