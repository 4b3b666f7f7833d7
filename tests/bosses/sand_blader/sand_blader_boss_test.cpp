/*
 * Tests the sand blader's marks, his shield throws and his block, and the ring of his larger kin.
 * Where he should act alone, his chain is emptied first, so that only the skill under test can
 * come. A thrown shield outlives the skill that threw it, which is why readiness and the count of
 * throws are checked against the projectile as well as the skill.
 */
#include "game/bosses/sand_blader/sand_blader_boss.h"

#include "game/bosses/shield_holder_controller.h"
#include "game/combat/projectiles/boomerang_controller.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "tests/bosses/boss_arena.h"

using namespace Varnholt;

static constexpr const char* bladerKey = "monsters/sand_blader_boss";

TEST_CASE("whoever leaves the marks of the sand blader isn't hit") {
  enum Place { Within, Aside, Beyond };
  for (std::string id : {"SandStrike", "ShieldBoomerang", "ShieldCharge"})
    for (Place place : {Within, Aside, Beyond}) {
      CAPTURE(id);
      CAPTURE(place);
      BossArena arena(bladerKey, 5);
      arena.Use(id.c_str());
      arena.Pass(0.3f);
      REQUIRE(Find<BaseAOEIndicator>());
      const Node& mark = *Find<BaseAOEIndicator>()->node;
      // The mark starts at its node and is as long as its child's z scale. From z = 5 towards -z
      // with a length of 8 it would end at z = -3, and the hero would be put at -3.5.
      const Vec3 end = mark.Position() + mark.Forward() * mark.Child(0)->Scale().z;
      if (place == Aside) arena.Steer({1, 0});
      if (place == Beyond)
        for (Node* one : {CharacterGroupController::instance->node, arena.Member(0).node})
          one->SetPosition(Flat(end + mark.Forward() * 0.5f));
      arena.Pass(1.9f);
      CHECK((arena.Wounds() > 0) == (place == Within));
    }
}

TEST_CASE("the sand blader's first throws follow each other, and nothing else comes while his shield is away") {
  BossArena arena(bladerKey, 6);
  auto& blader = dynamic_cast<SandBladerBoss&>(*arena.boss);
  blader.monsterSkillManager->skills.clear();
  blader.isManualControl = false;
  int throws = 0;
  bool wasAway = false;
  // The count runs on through both rounds: the first use brings three throws in a row, the second
  // just one more, so 4 in all.
  for (const int expected : {3, 4}) {
    arena.Use("ShieldBoomerang", R"({"numTarget": 3})");
    // The condition always returns false, so Within runs its full 25 seconds and serves as a hook
    // for each check.
    arena.Within(25, [&] {
      arena.Member(0).characterHeath->hp = 1000;
      const bool isAway = Find<BoomerangController>();
      // Counts a throw only when the shield goes from held to away. While it is held, the exchange
      // is skipped, and the line below clears wasAway instead.
      throws += isAway && !std::exchange(wasAway, isAway);
      wasAway = isAway;
      if (isAway) CHECK(blader.IsThrowingShield());
      return false;
    });
    CHECK(throws == expected);
  }
}

TEST_CASE("the djinn throws no second ring while the first is out") {
  BossArena arena("monsters/sand_blader_mega", 5);
  BaseSimpleMonsterSkill& throwing = arena.Use("ShieldBoomerang");
  // The skill has ended but its ring is still flying, so only the ring can keep the skill from
  // being ready.
  arena.Finish();
  throwing.InstantReady();  // as in his rage
  CHECK_FALSE(throwing.IsSkillReady());
  CHECK(arena.Within(8, [&] { return throwing.IsSkillReady(); }));
}

TEST_CASE("a hit may make the sand blader raise his shield; he backs away behind it, and answers with a heavy strike") {
  BossArena arena(bladerKey, 3);
  auto& blader = dynamic_cast<SandBladerBoss&>(*arena.boss);
  BaseSimpleMonsterSkill& block = *blader.GetSkillComponent("ShieldBlock");
  blader.monsterSkillManager->skills.clear();
  blader.isManualControl = false;
  blader.ForceAddTarget(&arena.Member(0));
  // A rate of 1 makes the block certain, so the single hit below must bring it on.
  block.skillData->rateActiveSkill = 1;
  block.InstantReady();
  CHECK_FALSE(block.IsSkillReady());  // no chain chooses it
  blader.TakeDamage(1, false, false, nullptr);
  auto isBlocking = [&] { return blader.Get<ShieldHolderController>()->IsBlocking(); };
  REQUIRE(arena.Within(2, isBlocking));
  // He began at z = 3, so passing 3.8 means he has backed off, while his forward still points to
  // the hero.
  CHECK(arena.Within(2.5f, [&] { return blader.Position().z > 3.8f; }));
  CHECK(blader.node->Forward().z < -0.9f);
  REQUIRE(arena.Within(4, [&] { return !isBlocking(); }));
  CHECK(arena.Wounds() == 0);
  // The short stun must not cost him his answer: once it is over he is already attacking.
  blader.Stun(0.1f);
  arena.Pass(0.2f);
  CHECK(blader.IsAttacking());
  CHECK(arena.Within(1.2f, [&] { return arena.Wounds() > 0; }));
  arena.Finish();
}
