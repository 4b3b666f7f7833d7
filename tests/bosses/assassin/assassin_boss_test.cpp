/*
 * Checks the assassin boss's skills, its flight and its death in a BossArena, frame by frame. Some
 * cases start a skill through the arena with settings of their own and watch wounds, visibility
 * and leftover objects. Others empty the boss's skill list and end its manual control, so that
 * what it does next is its own decision.
 */
#include "game/bosses/assassin/assassin_boss.h"

#include "game/bosses/assassin/assassin_smoke_bomb.h"
#include "game/combat/projectiles/boomerang_controller.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/states/monster_states.h"
#include "tests/bosses/boss_arena.h"

using namespace Varnholt;
using doctest::Approx;

constexpr const char* key = "monsters/assassin_boss";

// The cast is unchecked: it holds only while the arena's boss was made from the key above.
static AssassinBoss& BossOf(BossArena& arena) { return static_cast<AssassinBoss&>(*arena.boss); }

TEST_CASE("the assassin boss's blades hit who stays in their lane, and miss who leaves it") {
  for (const char* id : {"GrimTooth", "InvisibleStrike", "ShurikenHell"})
    for (bool stepsAside : {false, true}) {
      CAPTURE(std::string(id));
      CAPTURE(stepsAside);
      BossArena arena(key, 4);
      arena.Use(id, R"({"rateDmg": 0.5, "countUse": 1, "numShuriken": 4, "shurikenRange": 4, "chargeTime": 1.2})");
      REQUIRE(arena.Within(1, [] { return Find<AOEIndicator>(); }));
      // The hero moves only once the warning is there, and for as long as the charge of 1.2
      // seconds lasts.
      if (stepsAside) arena.Steer(std::string(id) == "ShurikenHell" ? Vec2(0, -1) : Vec2(1, 0));
      arena.Pass(1.2f);
      arena.Steer(Vec2(0));
      arena.Finish();
      // Works both ways: who steps aside must have no wound, and who stays must have one.
      CHECK((arena.Wounds() == 0) == stepsAside);
      CHECK((IsShown(*arena.boss) && arena.boss->characterMovementController->IsControllerEnabled()));
      arena.Pass(2);
      CHECK((!Find<AOEIndicator>() && !Find<BoomerangController>()));
    }
}

TEST_CASE("after its volleys it strikes once, out of nowhere, and the next time as often as ever") {
  BossArena arena(key, 5);
  arena.Use("GrimTooth", R"({"rateDmg": 0})");
  REQUIRE(arena.Within(8, [&] { return arena.boss->GetSkillComponent("InvisibleStrike")->IsInUse(); }));
  const auto countStrikes = [&] {
    int strikes = 0;
    // Counts the frames in which it turns from hidden to shown. Shown, hidden, hidden, shown makes
    // one strike. Starting with true keeps a boss that is in sight from the outset from being
    // counted.
    for (bool wasShown = true; arena.boss->IsBusy(); wasShown = IsShown(*arena.boss)) {
      arena.Frame();
      strikes += !wasShown && IsShown(*arena.boss);
    }
    return strikes;
  };
  CHECK(countStrikes() == 1);
  arena.Use("InvisibleStrike");
  // The single strike after the volleys must not stick to the skill, which is back at three here.
  CHECK(countStrikes() == 3);
}

TEST_CASE("its smoke helps it only while it stands in there") {
  BossArena arena(key);
  AssassinBoss& boss = BossOf(arena);
  arena.Use("SmokeBomb", R"({"time": 3, "buffAsp": 0.4, "buffEvasion": 0.6})");
  arena.Pass(0.5f);
  CHECK((boss.BuffEvasion() == Approx(0.6f) && boss.characterAttackLogic->BuffAtkSpeed() == Approx(0.4f)));
  const Vec3 place = boss.Position();
  boss.node->SetPosition(place + Vec3(8, 0, 0));
  arena.Pass(0.1f);
  CHECK(boss.BuffEvasion() == 0);
  boss.node->SetPosition(place);
  arena.Pass(0.1f);
  CHECK(boss.BuffEvasion() == Approx(0.6f));
  // 3.7 seconds have passed since the bomb, more than its 3. The boss still stands in the same
  // place, so the buffs end with the smoke and not because it left.
  arena.Pass(3);
  CHECK((boss.BuffEvasion() == 0 && boss.characterAttackLogic->BuffAtkSpeed() == 0));
  CHECK(!Find<AssassinSmokeBombAttack>());
}

TEST_CASE("it flees from much harm in a short time, and not while it rests from its last dash") {
  struct Case {
    float harm, pause;
    bool isReady, flees;
  };
  // Two blows of 50 reach the threshold and two of 49 just miss it. A pause of 2.5 seconds exceeds
  // the triggerTime of 2, so the first blow no longer counts. The last case has enough harm, but a
  // dash that is still cooling down.
  for (auto [harm, pause, isReady, flees] :
       {Case{50, 0.5f, true, true}, {49, 0.5f, true, false}, {50, 2.5f, true, false}, {50, 0.5f, false, false}}) {
    CAPTURE(harm);
    CAPTURE(pause);
    BossArena arena(key, 3);
    AssassinBoss& boss = BossOf(arena);
    boss.monsterSkillManager->Clear();
    BaseSimpleMonsterSkill& dash = *boss.GetSkillComponent("Dash");
    dash.Configure(ParseJson(R"({"cooldown": 5, "dashDistance": 5, "triggerHealthPercent": 0.1, "triggerTime": 2})"));
    boss.ForceFollowHeroes();
    boss.isManualControl = false;
    dash.cooldownCounter = isReady ? 0 : 5;
    for (int i = 0; i < 2; ++i) {
      boss.TakeDamage(harm, true, false, nullptr);
      // The first blow alone must not set it off, whatever the case.
      CHECK((boss.dashingState != DashingState::NONE) == (flees && i == 1));
      if (i == 0) arena.Pass(pause);
    }
    if (!flees) continue;
    REQUIRE(arena.Within(3, [&] { return boss.dashingState == DashingState::NONE; }));
    CHECK(glm::length(boss.Position()) > 10);
    CHECK(!dash.IsSkillReady());
  }
}

TEST_CASE("after a dash away it throws its shurikens, unless it was stunned as it landed") {
  for (bool isStunned : {false, true}) {
    CAPTURE(isStunned);
    BossArena arena(key, 3);
    AssassinBoss& boss = BossOf(arena);
    BaseSimpleMonsterSkill& rings = *boss.GetSkillComponent("ShurikenHell");
    boss.monsterSkillManager->Clear();
    boss.monsterSkillManager->AddSkill(&rings);
    // Far longer than the 4 seconds this case can take, so that a throw right after landing comes
    // from the dash.
    rings.SetCooldown(60);
    boss.ForceFollowHeroes();
    boss.isManualControl = false;
    boss.Dash(DashingState::AWAY_FROM_TARGET);
    REQUIRE(arena.Within(3, [&] { return boss.dashingState == DashingState::NONE; }));
    // Comes before another frame runs, and outlasts the one second in which the throw is awaited.
    if (isStunned) boss.Stun(2);
    CHECK(arena.Within(1, [&] { return rings.IsInUse(); }) != isStunned);
  }
}

TEST_CASE("whenever the assassin boss is killed, nothing of it stays, and its next life is in plain sight") {
  BossArena arena(key);
  for (const char* id : {"SmokeBomb", "GrimTooth", "InvisibleStrike", "ShurikenHell"})
    for (float moment : {0.3f, 0.9f, 2.0f, 2.9f}) {
      CAPTURE(std::string(id));
      CAPTURE(moment);
      arena.Use(id, R"({"countUse": 2, "numShuriken": 5, "chargeTime": 1.2})");
      arena.Pass(moment);
      BaseMonster& last = *arena.boss;
      last.ChangeToDead(DeathType::Normal);
      // No frame has run since the death, so ChangeToDead itself must have cleared all this away,
      // at whichever moment it struck.
      CHECK((!Find<AOEIndicator>() && !Find<BoomerangController>() && !Find<AssassinSmokeBombAttack>()));
      REQUIRE(arena.Within(5, [&] { return !last.node->IsActive(); }));
      // One hero goes through all 16 deaths, so its wounds must not add up.
      arena.Member(0).characterHeath->ResetHp(1000);
      arena.Bring(key, {0, 0, 6});
      // The same object has to come back, or the checks below would say nothing about what a
      // former life leaves behind.
      REQUIRE(arena.boss == &last);
      arena.Pass(0.2f);
      CHECK((IsShown(last) && last.GetSkillComponent("Dash") && BossOf(arena).BuffEvasion() == 0));
    }
}
