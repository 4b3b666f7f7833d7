/*
 * Checks the timing, reach and aim of CharacterAttackLogic. Blows are cast directly, without
 * waiting for an animation, and judged by hit points and the returned flag, which is true when
 * something was struck, even a shield. The later tests cover range checks that may replace the
 * target, and how being hit changes it.
 */
#include "tests/combat/arena.h"

using namespace Varnholt;

TEST_CASE("attack speed shortens the time between attacks, by half at most") {
  Arena arena;
  arena.stats.asp = 1.2f;
  CharacterAttackLogic& logic = *arena.Hero().characterAttackLogic;
  logic.IncreaseAtkSpeed(0.5f);
  // The stat is the time between attacks, divided by one plus the gain: 1.2 / 1.5 = 0.8.
  CHECK(logic.GetAttackTime() == doctest::Approx(0.8f));
  logic.IncreaseAtkSpeed(0.7f);
  // The gains add up to 1.2 but count as 1, so 1.2 / 2 = 0.6.
  CHECK(logic.GetAttackTime() == doctest::Approx(0.6f));
}

TEST_CASE("attack speed that is gained under a passing buff stays whole") {
  Arena arena;
  CharacterAttackLogic& logic = *arena.Hero().characterAttackLogic;
  logic.IncreaseAtkSpeed(0.6f);
  logic.SetBuffAtkSpeed(0.5f);
  CHECK_FALSE(logic.HasReachMaxBuffAtkSpeed());
  logic.IncreaseAtkSpeed(0.3f);
  // The buff lies outside the cap on gained speed: 1 + 0.6 + 0.3 + 0.5 = 2.4. Taking it off leaves
  // 1.9, so the 0.3 gained meanwhile wasn't cut down.
  CHECK(logic.GetAttackTime() == doctest::Approx(1 / 2.4f));
  logic.SetBuffAtkSpeed(-0.5f);
  CHECK(logic.GetAttackTime() == doctest::Approx(1 / 1.9f));
}

TEST_CASE("a blow hits the first body ahead, else its target unless it can miss") {
  Arena arena;
  TestUnit &hero = arena.Hero(), &far = arena.Monster({0, 0, 2.3f}), &near = arena.Monster({0, 0, 1.2f});
  CharacterAttackLogic& logic = *hero.characterAttackLogic;
  logic.targetAttack = &far;
  CHECK(logic.CastNormalAttack(2));
  // Rate 2 doubles the damage of 100, and it lands on the nearer body although the other is the
  // target.
  CHECK(near.Hp() == 800);
  CHECK(far.Hp() == 1000);

  // Facing right, the hero has nobody ahead, so the flag alone decides whether the target behind
  // the turn is still hit.
  hero.node->SetForward(right);
  CHECK(!logic.CastNormalAttack(1, true));
  CHECK(logic.CastNormalAttack(1, false));
  CHECK(far.Hp() == 900);
  Destroy(far.node);
  CHECK(!logic.CastNormalAttack(1, false));
}

TEST_CASE("a shield covers its bearer from blows that face it; a blow at an area can't be evaded") {
  Arena arena;
  arena.stats.range = 2;
  TestUnit &hero = arena.Hero(), &bearer = arena.Monster({0, 0, 2}), &other = arena.Monster({1.5f, 0, 2});
  // Certain evasion, so the 100 points it loses below can come only from the blow at an area.
  other.Stats().evasion = 1;
  arena.GiveShield(bearer, NewNode("Sparks"));
  CharacterAttackLogic& logic = *hero.characterAttackLogic;
  CHECK(logic.CastNormalAttack());
  CHECK(logic.CastNormalAttackAOE({0, 1, 2}, Vec3(2), LookRotation(forward)));
  CHECK(bearer.Hp() == 1000);
  CHECK(other.Hp() == 900);
  CHECK(FindNode("Sparks(Clone)"));

  // With its back to the hero the bearer takes both blows, 100 each.
  bearer.node->SetForward(forward);
  logic.CastNormalAttack();
  logic.CastNormalAttackAOE({0, 1, 2}, Vec3(2), LookRotation(forward));
  CHECK(bearer.Hp() == 800);
  CHECK(!logic.CastNormalAttackAOE({0, 1, -9}, Vec3(2), LookRotation(forward)));
}

TEST_CASE("a target is in range when a ray reaches it or who stands before it, or when they stand in each other") {
  Arena arena;
  TestUnit &hero = arena.Hero(), &monster = arena.Monster();
  CharacterAttackLogic& logic = *hero.characterAttackLogic;
  // The limit lies between 2.4 and 2.6. The last two distances put the bodies into each other.
  for (auto [distance, isInRange] : {std::pair{2.6f, false}, {2.4f, true}, {0.3f, true}, {0.0f, true}}) {
    monster.node->SetPosition({distance, 0, 0});
    CHECK(logic.IsTargetInAttackRange(*monster.node) == isInRange);
  }
  monster.node->SetPosition({5, 0, 0});
  CHECK(logic.IsTargetInAttackRange(*monster.node, 5));
  TestUnit& between = arena.Monster({2, 0, 0});
  CHECK(logic.IsTargetInAttackRange(*monster.node));
  // The body in between is what the ray reached, and it becomes the new target.
  CHECK(hero.TargetAttack() == &between);
}

TEST_CASE("who is hit keeps to the character it fights, and otherwise turns to the attacker") {
  Arena arena;
  TestUnit &hero = arena.Hero(), &first = arena.Monster(), &second = arena.Monster({3, 0, 0});
  arena.Frame(2);
  hero.characterAttackLogic->UpdateTargetAttackOnGetHit(&second);
  // The second attacker doesn't draw the hero away from the one he already fights.
  hero.characterAttackLogic->UpdateTargetAttackOnGetHit(&first);
  CHECK(hero.TargetAttack() == &second);
  hero.CheckTakeDamage(1, true, false, &second);  // a hit makes it choose anew
  CHECK(hero.TargetAttack() == &first);
  first.Dead(), second.Dead();
  CHECK(!hero.HasTarget());
  hero.ChooseTargetAttack();
  CHECK(!hero.TargetAttack());
}
