/*
 * Applies neutral and class cards to a small squad and reads the result from the heroes
 * themselves. Lasting buffs are measured as the difference before and after, with a second hero
 * who must stay unchanged. Cards that act once are judged by the health of three heroes or by a
 * cooldown. The remaining cases cover when a card stops being offered, a hero whose kit does not
 * fit, and a barrier on raised health. Cards go straight to ApplyToSquad, so the rule does not
 * list them as held.
 */
#include "game/roguelike/cards/neutral_cards.h"

#include "game/combat/character/hero_health_component.h"
#include "game/heroes/hero_collect_item.h"
#include "tests/roguelike/cards/card_table.h"

using namespace Varnholt;
using doctest::Approx;

TEST_CASE("cards of the team and of classes raise what they say, for the living, and show it") {
  using Read = float (*)(TestHero&);
  // gain is an absolute difference, not a rate: sharp_steel_1 takes an attack of 100 to 115, which
  // is 15 here. A shortened cooldown has a negative gain.
  const struct {
    const char* slug;
    Read read;
    float gain;
  } rows[] = {
      {"sharp_steel_1", [](TestHero& hero) { return hero.Stats().dmg; }, 15},
      {"quick_hands_1", [](TestHero& hero) { return hero.characterAttackLogic->BuffAtkSpeed(); }, 0.2f},
      {"stout_heart_1", [](TestHero& hero) { return hero.MaxHP(); }, 150},
      {"iron_fist_1", [](TestHero& hero) { return hero.characterStasController->GetNormalAttackBuffRateDamage(); },
       0.3f},
      {"keen_eye_1", [](TestHero& hero) { return hero.Stats().crit; }, 0.1f},
      {"deadly_blow_1", [](TestHero& hero) { return hero.characterStasController->GetCriticalMultiplier(); }, 0.4f},
      {"firm_guard_1", [](TestHero& hero) { return hero.Stats().blockRate; }, 0.1f},
      {"clear_mind_1", [](TestHero& hero) { return hero.skill1->cooldown; }, -1.2f},
      {"tailwind_1", [](TestHero& hero) { return hero.characterStasController->GetMovementSpeed(); }, 0.6f},
      {"magnet",
       [](TestHero& hero) { return hero.node->FindChild("Collect/WideReach")->Get<SphereCollider>()->Radius(); }, 3},
      // The first blow after the card always misses.
      {"light_feet_1", [](TestHero& hero) { return hero.characterStasController->GetEvasionRate(); }, 1},
      {"shield_wall", [](TestHero& hero) { return hero.Stats().blockRate; }, 0.2f},
      {"far_sight", [](TestHero& hero) { return hero.Stats().range; }, 0.3f},
      {"shadow_step", [](TestHero& hero) { return hero.characterStasController->GetEvasionRate(); }, 0.2f},
  };
  for (const auto& row : rows) {
    CAPTURE(std::string(row.slug));
    CardTable table(3, {2, 3});
    BaseCard& card = table.Card(row.slug);
    TestHero &taker = table.Member(0), &other = table.Member(1);
    taker.node->GetInChildren<HeroCollectItem>(true)->SetData(2);
    // The second hero is made unfit for the card in one of two ways. For a class card he gets
    // another class, and for a team card he is killed, since those are for the living.
    if (auto* ofClass = dynamic_cast<BaseClassSupportCard*>(&card))
      taker.heroClassTypes = {ofClass->heroClassClassType}, other.heroClassTypes = {HeroClassType::Mage};
    else
      table.Kill(1);
    const float before = row.read(taker), othersBefore = row.read(other);
    card.ApplyToSquad(true);
    CHECK(row.read(taker) - before == Approx(row.gain));
    // Compared exactly, since a hero whom the card passes over must not change at all.
    CHECK(row.read(other) == othersBefore);
    // A card with an effect must have put a copy of it into the scene by now. The same reference
    // is tested again after 2 seconds and has to be empty, which shows that the copy was removed.
    if (auto* neutral = dynamic_cast<BaseNeutralCard*>(&card); neutral && !neutral->vfx.IsEmpty()) {
      const Ref<Node> effect = FindNode(GetAsset<Node>(neutral->vfx.Key()).name + "(Clone)");
      CHECK(effect);
      table.Pass(2);
      CHECK_FALSE(effect);
    }
  }
}

// Each subcase starts with the first hero dead and the other two at 100 health. Before that, a
// resurrection with nobody dead must change nothing.
TEST_CASE("cards that act once") {
  CardTable table(3, {2, 3, 4});
  // The dead count as 0, and rounding keeps small float errors out of the exact comparisons.
  const auto health = [&] {
    std::vector<float> all;
    for (int i = 0; i < 3; ++i)
      all.push_back(table.Member(i).IsDead() ? 0 : std::round(table.Member(i).GetCurrentHp()));
    return all;
  };
  // The comma applies the card first and then returns the health that results.
  const auto after = [&](const char* slug) { return table.Card(slug).ApplyToSquad(true), health(); };
  using Health = std::vector<float>;
  for (int i = 0; i < 3; ++i) table.Member(i).SetCurrentHp(100);
  CHECK(after("resurrection") == Health{100, 100, 100});
  table.Kill(0);

  // Two heroes are equally weak at 100, and the one earlier in the squad gets the whole 800.
  SUBCASE("first aid goes to the first of the weakest") { CHECK(after("first_aid") == Health{0, 900, 100}); }
  SUBCASE("a meal") { CHECK(after("hearty_meal") == Health{0, 500, 500}); }
  SUBCASE("an elixir, with the relics' bonus") {
    // The bonus multiplies the healing: 700 * 1.1 = 770, on top of 100.
    table.relics.bonusHealthRateFromItem = 0.1f;
    CHECK(after("elixir") == Health{0, 870, 870});
  }
  SUBCASE("a barrier takes the next blows") {
    after("barrier");
    // The blow of 450 stays below the shield, which is half of 1000, so no health is lost.
    table.Member(1).CheckTakeDamage(450, true, false, nullptr);
    CHECK(health() == Health{0, 100, 100});
  }
  SUBCASE("one of two gets up") {
    table.Kill(1);
    const Health now = after("resurrection");
    // Either of the fallen may be picked, so both results are accepted, but not two at once.
    CHECK((now == Health{1000, 0, 100} || now == Health{0, 1000, 100}));
  }
  SUBCASE("one of the team gets up, whoever else has fallen") {
    // The other two are fallen NPCs, so the choice must come down to the first hero.
    for (int i : {1, 2}) table.Member(i).isNPC = true, table.Kill(i);
    CHECK(after("resurrection") == Health{1000, 0, 0});
  }
  SUBCASE("ultimates are ready again") {
    CHECK_FALSE(table.rule->CheckCardEquippableForTeam(table.Card("second_wind")));
    BaseHeroSkill& ultimate = *table.Member(1).ultimateSkill;
    // The card is refused until an ultimate is both unlocked and waiting for its cooldown, so the
    // test brings about that state before asking again.
    ultimate.Unlock(), ultimate.ResetCooldown();
    CHECK(table.rule->CheckCardEquippableForTeam(table.Card("second_wind")));
    after("second_wind");
    CHECK(ultimate.IsCooldownReady());
  }
}

TEST_CASE("a buff that the squad has in full is no longer offered") {
  CardTable table(3, {2});
  // Searches for part of a slug, so "quick_hands" stands for all its grades.
  const auto isThere = [&](const char* slug) {
    return SlugsOf(table.db.GetNeutralCards()).find(slug) != std::string::npos;
  };
  // Uses up one buff first and checks that the others are still offered, as each has its own
  // limit. The second loop then fills two more.
  for (int i = 0; i < 5; ++i) table.Card("quick_hands_2").ApplyToSquad(false);
  CHECK((!isThere("quick_hands") && isThere("tailwind") && isThere("deadly_blow")));
  for (int i = 0; i < 4; ++i)
    table.Card("tailwind_1").ApplyToSquad(false), table.Card("deadly_blow_1").ApplyToSquad(false);
  CHECK((!isThere("tailwind") && !isThere("deadly_blow") && isThere("sharp_steel")));
}

TEST_CASE("a card for a kit that the hero has not is logged, and ends nothing") {
  CardTable table(3, {1, 2});
  // The class fits the card but the kit does not, so the card gets as far as the hero before it is
  // logged. The expected error has to be announced before the card is applied.
  table.Member(1).heroClassTypes = {HeroClassType::Mage};
  ExpectError("arcane_burst is not made for");
  CHECK_NOTHROW(table.Card("arcane_burst").ApplyToSquad(true));
}

TEST_CASE("a barrier holds what its card says, also when the team has more health by then") {
  CardTable table(3, {2});
  // Maximum health goes from 1000 to 1500 before the card comes, so half of it is 750 and not 500.
  table.Member(0).IncreaseMaxHP(0.5f, false);
  table.Card("barrier").ApplyToSquad(true);
  CHECK(static_cast<HeroHealthComponent&>(*table.Member(0).characterHeath).CurrentShield() == 750);
}
