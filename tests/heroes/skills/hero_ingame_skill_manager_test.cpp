/*
 * Checks how a hero's skill manager chooses between the normal attack, three skills and the
 * ultimate, and how crazy modes change that choice. Pick only asks for the choice, while UseSkill
 * also carries it out. A skill once drawn stays chosen until it is used or something of higher
 * rank comes. Crazy modes wait in a queue, free their skill while they last and hand it back with
 * a full cooldown, so many tests use a skill, let a measured time pass and pick again.
 */
#include "engine/time/clock.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

/// One hero whose three skills are open.
struct Choosing : TestSquad {
  // The comma brings the hero in before Member asks for it. The fields below are initialised in
  // this order and all reach through hero, so it has to stay the first.
  TestHero& hero = (Enter({2}), Member(0));
  HeroIngameSkillManager& manager = *hero.skillManager;
  TestSkill &first = hero.Skill(1), &second = hero.Skill(2), &third = hero.Skill(3), &ultimate = hero.Skill(4);
  ISkill* normal = &manager.GetNormalAttackSkill();

  // The ultimate stays locked on purpose: once open and ready, it would be picked before the
  // others.
  Choosing() { hero.UnlockSkill1(), hero.UnlockSkill2(), hero.UnlockSkill3(); }
  ISkill* Pick() { return manager.GetSkillToUseThisTurn(); }
  float SpeedBuff() const { return hero.characterAttackLogic->BuffAtkSpeed(); }
};

}  // namespace

TEST_CASE_FIXTURE(Choosing, "ready skills are drawn by their chances, and the rest goes to the normal attack") {
  struct Case {
    float firstChance, secondChance, firstShare, secondShare;
  };
  // In the first case 0.3 + 0.2 leaves 0.5 for the normal attack. In the second the chances add up
  // to 1.8, so they are scaled down to a half each and nothing is left. The third skill has a
  // chance of 1 but is on cooldown, so it must not count.
  for (Case one : {Case{0.3f, 0.2f, 0.3f, 0.2f}, Case{0.9f, 0.9f, 0.5f, 0.5f}}) {
    first.skillData->rateActiveSkill = one.firstChance;
    second.skillData->rateActiveSkill = one.secondChance;
    third.skillData->rateActiveSkill = 1;
    third.ResetCooldown();
    constexpr int turns = 4000;
    Map<ISkill*, float> shares;
    // The reset after each turn drops the draw, which would otherwise be handed out again. With
    // 4000 turns a share strays by about 0.008, so 0.03 leaves ample room.
    for (int i = 0; i < turns; ++i, hero.ResetAllSkill()) shares[Pick()] += 1.0f / turns;
    CHECK(std::abs(shares[&first] - one.firstShare) < 0.03f);
    CHECK(std::abs(shares[&second] - one.secondShare) < 0.03f);
    CHECK(std::abs(shares[normal] - (1 - one.firstShare - one.secondShare)) < 0.03f);
    CHECK(shares[&third] == 0);
  }
}

TEST_CASE_FIXTURE(Choosing, "a card's pause, crazy mode, priority, ultimate and an earlier draw count in this order") {
  first.AddBonusChance(1);
  CHECK(Pick() == &first);
  // The chance moves from the first skill to the second, yet the earlier draw stands.
  first.AddBonusChance(-1), second.AddBonusChance(1);
  CHECK(Pick() == &first);
  hero.UnlockUltimate();
  CHECK(Pick() == &ultimate);
  CHECK(manager.IsUsingUltimateSkill());

  // The third skill is on cooldown when the card halves it to 5, and is still picked: a card's
  // priority doesn't wait for the counter.
  third.ResetCooldown();
  hero.UpgradeAdditionalSkill(third, 0.5f, AdditionalCardType::Cooldown);
  CHECK(third.cooldown == 5);
  CHECK(Pick() == &third);
  manager.SetContinuousSkill(second);
  CHECK(Pick() == &second);
  battle->BlockUsingSkillAfterChooseCard();
  CHECK(Pick() == normal);

  // Five calls, of which four use a skill. The draw of the first skill has come to nothing, as its
  // count stays 0.
  manager.UseSkill(), manager.UseSkill();
  manager.ClearContinuousSkill();
  for (int i = 0; i < 3; ++i) manager.UseSkill();
  CHECK(std::array{first.uses, second.uses, third.uses, ultimate.uses} == std::array{0, 2, 1, 1});
  CHECK(hero.IsAttacking());
}

// The draw and the card both point to the same skill. If the draw outlived the use, the skill
// would come a second time.
TEST_CASE_FIXTURE(Choosing, "a skill that was drawn already is used once for the card that hastens it") {
  first.AddBonusChance(1);
  REQUIRE(Pick() == &first);
  SUBCASE("as the next one") { hero.SetPrioritySkill(first), manager.UseSkill(); }
  SUBCASE("in a crazy mode") {
    hero.ActiveCrazyMode(first, 1);
    manager.UseSkill();
    Pass(1.1f);
  }
  CHECK(first.uses == 1);
  CHECK(Pick() == normal);
}

TEST_CASE_FIXTURE(Choosing, "crazy mode runs from the first use, and leaves a full cooldown and the old speed") {
  hero.ActiveCrazyMode(first, 0.1f, 2);
  // Nobody is there to be hit, so the mode's 2 seconds don't begin, however long it waits; the
  // speed is given already.
  Pass(5);
  CHECK(SpeedBuff() == 2);
  CHECK(first.isFreeToUse);

  // A million health keeps the monster alive for the whole mode.
  Monster().characterHeath->SetHP(1e6f, 1e6f);
  Pass(1.9f);
  CHECK(first.uses == 6);
  CHECK(hero.blows == 0);
  // Cards taken meanwhile must survive the end: the speed goes from 2.25 to 0.25, not to 0, and
  // the cooldown is 10 less a tenth. The counter starts full at the end of the mode, so it is
  // still near 9.
  hero.IncreaseAtkSpeed(0.25f, false);
  hero.IncreaseCooldownReduce(0.1f, false);
  CHECK(SpeedBuff() == 2.25f);
  Pass(0.2f);
  CHECK_FALSE(first.isFreeToUse);
  CHECK(first.cooldown == 9);
  CHECK(first.timeCooldownCounter > 8.8f);
  CHECK(SpeedBuff() == 0.25f);
  CHECK(Pick() == normal);
}

TEST_CASE_FIXTURE(Choosing, "cards taken in a crazy mode outlast it") {
  SUBCASE("with a cooldown of its own") {
    hero.ActiveCrazyMode(first, 0.1f, 1);
    manager.UseSkill();
    CHECK(first.timeCooldownCounter == 0.1f);
  }
  SUBCASE("timed") { hero.ActiveCrazyMode(first, 1); }
  // The upgrades apply to the real cooldown, not to the 0.1 of the mode: (10 + 2) * 0.5 = 6.
  first.UnlockMythic(2, 0);
  hero.UpgradeAdditionalSkill(first, 0.5f, AdditionalCardType::Cooldown);
  REQUIRE(Within(1.1f, [&] { return !first.isFreeToUse; }));
  CHECK(first.timeCooldownCounter == 6);
  first.UseSkill();
  CHECK(first.timeCooldownCounter == 6);
}

TEST_CASE_FIXTURE(Choosing, "crazy modes come one after the other, each for its whole time") {
  hero.ActiveCrazyMode(first, 0.1f, 2);
  manager.UseSkill();
  Pass(1.5f);
  // Both wait behind the running mode, which has half a second left. The 0.6 seconds below end it,
  // and only then does the second skill have its turn.
  hero.ActiveCrazyMode(second, 0.1f, 2);
  hero.ActiveCrazyMode(second, 1);
  CHECK(Pick() == &first);
  Pass(0.6f);
  CHECK(first.timeCooldownCounter > 9);
  CHECK(Pick() == &second);
  CHECK(SpeedBuff() == 2);
  SUBCASE("he falls in the second, and has the third when he gets up") {
    manager.UseSkill();
    hero.Dead();
    Pass(3);
    hero.Revival(1);
  }
  SUBCASE("the second ends") {
    manager.UseSkill();
    Pass(2.1f);
  }
  // The third mode is a timed one, which adds no speed, so 0 here tells it from the second. It
  // then ends within 1.1 seconds, so neither the death nor the wait has used up or stretched its
  // time.
  CHECK(SpeedBuff() == 0);
  CHECK(Pick() == &second);
  Pass(1.1f);
  CHECK(Pick() == normal);
}

TEST_CASE_FIXTURE(Choosing, "death ends a crazy mode whose time runs, and keeps one that hasn't begun") {
  bool hasBegun = false;
  SUBCASE("begun") { hasBegun = true; }
  // Empty, because doctest runs the body once for each subcase, and the plain case needs a run of
  // its own.
  SUBCASE("waiting") {}
  hero.ActiveCrazyMode(first, 0.1f, 2);
  if (hasBegun) manager.UseSkill();
  hero.Dead();
  hero.Revival(1);
  CHECK(first.isFreeToUse == !hasBegun);
  CHECK(SpeedBuff() == (hasBegun ? 0 : 2));
}

TEST_CASE_FIXTURE(Choosing, "timed crazy mode counts game time from the card on, and adds no speed") {
  hero.ActiveCrazyMode(first, 1);
  CHECK(SpeedBuff() == 0);
  // With the clock stopped, 2 seconds of frames don't use up any of the mode's single second.
  Time::SetScale(0);
  Pass(2);
  CHECK(Pick() == &first);
  Time::SetScale(1);
  Pass(0.9f);
  CHECK(Pick() == &first);
  SUBCASE("its time is over") { Pass(0.2f); }
  SUBCASE("he dies, and the next one has its whole time") {
    hero.Dead();
    hero.Revival(1);
    CHECK_FALSE(first.isFreeToUse);
    // The first mode had used 0.9 seconds when he died. If that were carried over, this one would
    // be gone after 0.1.
    hero.ActiveCrazyMode(first, 1);
    Pass(0.9f);
    CHECK(Pick() == &first);
    Pass(0.2f);
  }
  CHECK(Pick() == normal);
  CHECK(first.timeCooldownCounter > 9.7f);
}
