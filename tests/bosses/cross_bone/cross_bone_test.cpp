/*
 * Tests the CrossBone's marked shots and rains, his dash away from hits, his guard and his walk
 * between shots. The skills lean on each other: the dash is answered with the AvengeShot, and the
 * summoning can end in a common ExecutorAttack, so some cases configure one skill and start
 * another. The last two cases let him think for himself, with a single skill on a long cooldown.
 */
#include "game/bosses/cross_bone/cross_bone_boss_bow_dash.h"
#include "game/bosses/cross_bone/cross_bone_boss_executor_summon.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/combat/projectiles/rain_particle_controller.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/states/boss_states.h"
#include "tests/bosses/boss_arena.h"

using namespace Varnholt;

constexpr const char* crossBoneBoss = "monsters/cross_bone_boss";

TEST_CASE("the CrossBone's shots and rains hit who stays on their mark, and miss who steps aside") {
  for (const char* id : {"ExecutorAttack", "AvengeShot", "RainArrow"})
    for (bool stepsAside : {false, true}) {
      CAPTURE(std::string(id));
      CAPTURE(stepsAside);
      BossArena arena(crossBoneBoss);
      arena.Use(id, R"({"rateDmg": 1})");
      // The mark has to be there as soon as the skill is started, before a frame has passed.
      CHECK(Find<AOEIndicator>());
      if (stepsAside) {
        arena.Steer({1, 0});
        arena.Pass(2.2f);  // the next rain follows him
        // Checked before the skill ends, as a later rain aims at the place the hero has reached by
        // then. For the same reason nothing is asked about the wounds of one who stepped aside
        // after Finish.
        CHECK(arena.Wounds() == 0);
      }
      arena.Finish();
      if (!stepsAside) CHECK(arena.Wounds() > 0);
      CHECK(arena.boss->characterMovementController->IsControllerEnabled());
    }
}

TEST_CASE("the CrossBone dashes off after his 16th hit, answers, and wants more hits and wounds for the next time") {
  BossArena arena(crossBoneBoss, 4);
  BaseSimpleMonsterSkill& dash = *arena.boss->GetSkillComponent("BowDash");
  dash.Configure(ParseJson(R"({"ready": true})"));
  // Each hit takes only 1 health, so that it is their number and not the damage that counts.
  auto takeHits = [&](int count) {
    for (int i = 0; i < count; ++i) arena.boss->TakeDamage(1, true, false, nullptr);
  };
  takeHits(15);
  CHECK(!dash.IsSkillReady());
  takeHits(1);
  CHECK(dash.IsSkillReady());
  // The hero stands in the middle, so this is a distance of 2, too near for a dash although the
  // hits suffice. Back at 4 the skill is ready again.
  arena.boss->node->SetPosition({0, 0, 2});
  CHECK(!dash.IsSkillReady());
  arena.boss->node->SetPosition({0, 0, 4});
  arena.Use("BowDash");
  REQUIRE(arena.Within(2, [&] { return arena.boss->GetSkillComponent("AvengeShot")->IsInUse(); }));
  // He set out from 4, so he must have got more than 2 further away.
  CHECK(glm::length(arena.boss->Position()) > 6);
  arena.Finish();
  // What was enough the first time no longer is. The next hit also takes a tenth of his full
  // health, and that meets the higher demand.
  takeHits(16);
  CHECK(!dash.IsSkillReady());
  arena.boss->TakeDamage(arena.boss->characterHeath->maxHp * 0.1f, true, false, nullptr);
  CHECK(dash.IsSkillReady());
}

TEST_CASE("the CrossBone fills his guard up to four, who shoot together with him and fall with him") {
  BossArena arena(crossBoneBoss);
  auto& summon = static_cast<CrossBoneBossExecutorSummon&>(*arena.boss->GetSkillComponent("ExecutorSummon"));
  arena.Use("ExecutorSummon", "{}");
  arena.Finish();
  REQUIRE(summon.listSpawn.size() == 4);
  summon.listSpawn[1]->ChangeToDead(DeathType::Critical);
  CHECK(summon.listSpawn.size() == 3);
  // The parameters given to Use below reach only the summoning, so the rate of the shot that it
  // sets off is set on the shot itself.
  arena.boss->GetSkillComponent("ExecutorAttack")->Configure(ParseJson(R"({"rateDmg": 1})"));
  arena.Use("ExecutorSummon", R"({"useExecutorAttack": true})");
  // Five marks are the four guards and the CrossBone himself. One guard was killed before, so this
  // also shows that the gap is filled before they shoot.
  CHECK(arena.Within(6, [] { return FindAll<AOEIndicator>().size() == 5; }));
  CHECK(summon.listSpawn.size() == 4);
  arena.Finish();
  CHECK(arena.Wounds() > 0);
  arena.boss->ChangeToDead(DeathType::Normal);
  // No frame lies between his death and this check: the guards must fall in the same call.
  CHECK(arena.battle->listMonsters.empty());
}

TEST_CASE("killed at any moment the CrossBone leaves nothing that hurts, and his next life fights like the first") {
  for (const char* id : {"NormalAttack", "ExecutorAttack", "BowDash", "RainArrow", "ExecutorSummon"})
    for (float after : {0.3f, 1.35f, 2.6f}) {
      CAPTURE(std::string(id));
      CAPTURE(after);
      BossArena arena(crossBoneBoss);
      arena.Use(id, R"({"rateDmg": 1, "useExecutorAttack": true})");
      arena.Pass(after);
      const Ref<BaseMonster> first = arena.boss;
      first->ChangeToDead(DeathType::Normal);
      CHECK((!Find<AOEIndicator>() && !Find<RainParticleController>() && arena.battle->listMonsters.empty()));
      // Projectiles already in the air at his death may still hit. Wounds are therefore counted
      // from a second later, and from then on until he is back in his pool there must be no more.
      arena.Pass(1);  // what has left flies on
      const float wounds = arena.Wounds();
      REQUIRE(arena.Within(8, [&] { return !first->node->IsActive(); }));
      CHECK(arena.Wounds() == wounds);
      arena.Bring(crossBoneBoss, {0, 0, 6});
      REQUIRE(arena.boss == first);
      CHECK((!first->IsBusy() && !first->GetSkillComponent("BowDash")->IsSkillReady()));
      arena.Use("ExecutorAttack", R"({"rateDmg": 1})");
      arena.Finish();
      CHECK(arena.Wounds() > wounds);
    }
}

/// He has just set out.
struct WanderingCrossBone : BossArena {
  // Bound to a skill of the boss, which exists by then because the base class is constructed
  // before this member.
  BaseSimpleMonsterSkill& shot = *boss->GetSkillComponent("ExecutorAttack");

  WanderingCrossBone() : BossArena(crossBoneBoss, 5) {
    boss->isManualControl = false;
    boss->ForceFollowHeroes();
    boss->monsterSkillManager->skills = {&shot};
    // With his only skill cooling down for 60, he has nothing to do but walk. The constructor
    // returns only when he has moved more than 0.5, so the cases start with him on his way.
    shot.SetCooldown(60);
    const Vec3 place = boss->Position();
    REQUIRE(Within(2, [&] { return glm::distance(boss->Position(), place) > 0.5f; }));
  }
};

TEST_CASE("between his shots the CrossBone walks about, at least for two seconds") {
  WanderingCrossBone arena;
  // Although the shot is ready at once, he must not break off the walk he has just begun: not yet
  // after 0.3 seconds, but within the next 5.
  arena.shot.InstantReady();
  arena.Pass(0.3f);
  CHECK(!arena.shot.IsInUse());
  CHECK(arena.Within(5, [&] { return arena.shot.IsInUse(); }));
}

TEST_CASE("his rage stops the CrossBone on his walk") {
  WanderingCrossBone arena;
  // Enters the state directly instead of wounding him until he rages. The frame after it lets the
  // change take effect before his place is noted.
  arena.boss->ChangeState(arena.boss->rageState.Get());
  arena.Frame();
  const Vec3 place = arena.boss->Position();
  arena.Pass(0.5f);
  CHECK(glm::distance(arena.boss->Position(), place) < 0.05f);
}
