/*
 * Checks a single skill in the hands of test heroes: when it may be used, whom it hits, and which
 * data its upgrades change. TestSquad brings the heroes in with Enter, and Member and Skill then
 * reach them and their skills. The tests call the skill directly or let its hero's skill manager
 * use it, and script the random rolls where chance decides. The plain skill has a cooldown of 10
 * and a damage rate of 2, from which the expected numbers follow.
 */
#include "engine/particles/particles.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;
using doctest::Approx;

TEST_CASE_FIXTURE(TestSquad, "a skill cools down only once it is unlocked, and a ready ultimate shows") {
  Enter({1});
  TestSkill& ultimate = Member(0).Skill(4);
  Particles& ready = *Member(0).node->FindChild("Effects/UltimateReady")->Get<Particles>();
  // A fifth off the cooldown of 10 makes 8. After a second the counter still reads 8, because a
  // locked skill doesn't count down.
  ultimate.SetBuffRateCooldown(0, 0.2f);
  ultimate.ResetCooldown();
  Pass(1);
  CHECK(ultimate.timeCooldownCounter == 8);
  CHECK_FALSE(ready.IsPlaying());

  ultimate.Unlock();
  CHECK(ultimate.IsCooldownReady());
  CHECK(ready.IsPlaying());
  ultimate.UseSkill();
  Pass(3.3f);
  CHECK_FALSE(ready.IsPlaying());
  // 8 - 3.3 = 4.7 seconds are left. The text drops the fraction, and the share is taken of the
  // plain 10, not of the shortened 8, which would give 0.59.
  CHECK(Member(0).skillManager->GetStringCooldownUltimateSkill() == "4");
  CHECK(Member(0).skillManager->GetPercentCooldownUltimateSkill() == Approx(0.47f));
  // 0.1 seconds beyond the end, so the counter has to stop at 0 and not go below.
  Pass(4.8f);
  CHECK(ultimate.timeCooldownCounter == 0);
  CHECK(ready.IsPlaying());
}

TEST_CASE_FIXTURE(TestSquad, "a skill's own test of use rolls its chance, a better one for a lone hero") {
  Enter({1});
  TestSkill& skill = Member(0).Skill(1);
  // The comma matters: the next roll is fixed first, then the skill is asked.
  const auto canUseAt = [&](double roll) { return ScriptRandom(RandomKind::Engine, {roll}), skill.CanUseSkill(); };
  skill.AddBonusChance(0.5f);
  // Free use passes over the cooldown but not over the lock, which is why the same skill is
  // refused before Unlock and accepted after it, even with a full cooldown.
  skill.SetFreeToUse();
  CHECK_FALSE(skill.CanUseSkill());
  skill.Unlock();
  skill.ResetCooldown();
  CHECK(skill.CanUseSkill());
  skill.SetNormalToUse();
  CHECK_FALSE(skill.CanUseSkill());

  skill.InstanceReady();
  // Rolls just below and above the limit pin it down: 0.7 for a lone hero, 0.5 once a second one
  // has joined.
  CHECK(canUseAt(0.69));
  CHECK_FALSE(canUseAt(0.71));
  factory->AddOrRemoveHeroToTeamInCheat(2);
  Pass(0.5f);
  CHECK(canUseAt(0.49));
  CHECK_FALSE(canUseAt(0.51));
  battle->BlockUsingSkillAfterChooseCard();
  // A roll of 0 would pass any chance above it, so here only the pause after a card can refuse.
  CHECK_FALSE(canUseAt(0));
}

TEST_CASE_FIXTURE(TestSquad, "a skill without a target reaches 15 m") {
  Enter({1});
  Monster({0, 0, 5.5f});
  Frame(3);
  TestSkill& skill = Member(0).Skill(1);
  CHECK_FALSE(skill.CanTargetUnit());
  skill.targetingType = TargetingType::NO_TARGET;
  CHECK(skill.CanTargetUnit());
  CHECK(skill.skillData->ConvertRangeAttack() == 15);
}

TEST_CASE_FIXTURE(TestSquad, "a skill hits everybody in its area whom no shield covers") {
  Enter({2});
  TestSkill& skill = Member(0).Skill(1);
  // Near and covered stand equally far away, so only the shield can make the difference; far is
  // outside the radius of 4.
  TestUnit &near = Monster({1, 0, 2}), &covered = Monster({-1, 0, 2}), &far = Monster({0, 0, 9});
  GiveShield(covered);
  skill.AddKnockbackEffect(1, 0.2f);
  CHECK(skill.SphereCheck(Vec3(0), 4) == BaseHeroSkill::Targets{&near});
  CHECK(near.Hp() == 800);
  CHECK(covered.Hp() == 1000);
  CHECK(near.characterMovementController->isSlipping);

  auto* stun = NewAsset<AttackData>();
  stun->effect = SkillEffect::Stun, stun->duration = 1, stun->rateEffect = 0.5f;
  // The roll that fails comes first, since a stun from the first hit would still be seen after the
  // second. Both hits deal 0.5 * 100, which leaves 900 of 1000.
  for (double roll : {0.6, 0.4}) {
    ScriptRandom(RandomKind::Engine, {0.5, 0.5, roll});  // critical, block, effect
    skill.BoxCheck(far.Position(), Vec3(1), Quat(1, 0, 0, 0), false, 0.5f, stun);
    CHECK(far.IsStunned == (roll < 0.5));
  }
  CHECK(far.Hp() == 900);
}

TEST_CASE_FIXTURE(TestSquad, "upgrades stay with the hero who got them") {
  // Given to the template before anybody enters, so both heroes start from the same attack data.
  // The knockback of one must then not show up in the effect of the other.
  model->skill1->attackData = NewAsset<AttackData>();
  Enter({2, 3});
  TestSkill& skill = Member(0).Skill(1);
  skill.AddKnockbackEffect(3, 0.5f);
  skill.UnlockMythic(2, 1.5f);
  Member(1).UnlockSkill1Mythic();
  // The mythic level adds 2 to the cooldown of 10 and multiplies the rate of 2 by 1.5; the other
  // hero's rate stays 2.
  CHECK(skill.attackData->knockbackDistance == 6);
  CHECK(skill.cooldown == 12);
  CHECK(skill.skillData->rateDamage == 3);
  CHECK(Member(1).skill1->isUnlockedMythicLevel);
  CHECK(Member(1).skill1->skillData->rateDamage == 2);
  CHECK(Member(1).skill1->attackData->effect == SkillEffect::None);
}

TEST_CASE_FIXTURE(TestSquad, "a skill and its hero read one row, which a new load of the stats clears of cards") {
  Enter({2});
  TestHero& hero = Member(0);
  // Written through the skill and read through the hero's config, and further down the other way
  // round. A copy on either side would fail one of the two.
  hero.skill1->AddBonusAttack(1.5f);
  CHECK(hero.heroSkillConfig->skill1.rateDamage == 3);
  hero.LoadCharacterStats(1, GameLimitBreak::LB0);
  CHECK(hero.skill1->skillData->rateDamage == 2);
  hero.heroSkillConfig->skill1.rangeAttack = 7;
  CHECK(hero.skill1->skillData->rangeAttack == 7);
}

TEST_CASE_FIXTURE(TestSquad, "any kit learns skills from cards, uses them next, and shakes the camera") {
  Enter({2});
  TestHero& hero = Member(0);
  int shakes = 0;
  (hero.Skill(2).cameraShakeEvent = NewAsset<GameEvent>())->AddListener(&hero, [&] { ++shakes; });
  // A skill just learned is the next one used, so the call below needs no roll. The same holds for
  // the mythic level, whose 5 makes the cooldown 15.
  hero.LearnSkill(*hero.skill2);
  hero.skillManager->UseSkill();
  CHECK((!hero.skill2->IsLocked() && hero.Skill(2).uses == 1 && shakes == 1));
  hero.LearnMythic(*hero.skill2, 5, 0);
  hero.skillManager->UseSkill();
  CHECK((hero.Skill(2).uses == 2 && hero.skill2->timeCooldownCounter == 15));
  hero.LearnUltimate();
  CHECK((hero.IsUnlockUltimate() && hero.HasUnlockUltimateSkill() && hero.skillManager->IsUsingUltimateSkill()));
}
