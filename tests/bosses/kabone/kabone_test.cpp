/*
 * Checks KaBone's skills by their marks, their wounds and what is left after his death. Most
 * checks start a skill by hand with its data as JSON and let it finish or cut it off; the reload
 * case lets the boss act alone. The boss object is used again for his next life, so whatever a
 * killed life leaves behind would show up there.
 */
#include "game/bosses/kabone/ka_bone_rolling_boom.h"
#include "game/bosses/kabone/ka_bone_thrown_bombs.h"
#include "game/bosses/kabone/kabone_cannon_ball.h"
#include "game/monsters/kaboones/ka_boooone_monster.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/skills/vfx_indicators.h"
#include "tests/bosses/boss_arena.h"

using namespace Varnholt;

constexpr const char* kaBone = "monsters/kabone";
constexpr const char* kaBoneSkills[] = {"NormalAttack", "Summon", "KaBoom", "RollingBombs", "ShowTime"};

TEST_CASE("KaBone's bombs and shells hit who stays on their mark, and miss who steps aside") {
  // Summon is left out because this case needs a mark to stand on or leave.
  for (const char* id : {"NormalAttack", "KaBoom", "RollingBombs", "ShowTime"})
    for (bool stepsAside : {false, true}) {
      CAPTURE(std::string(id));
      CAPTURE(stepsAside);
      BossArena arena(kaBone, std::string(id) == "KaBoom" ? 3.5f : 6);
      arena.Use(id, R"({"rateDmg": 1})");
      CHECK((Find<AOEIndicator>() || Find<MortalAOEIndicator>()));
      // KaBoom is tried from nearer, 3.5 instead of 6, and is left in a straight line; the others
      // are left mostly sideways.
      if (stepsAside) arena.Steer(std::string(id) == "KaBoom" ? Vec2(0, -1) : Vec2(1, -0.4f));
      arena.Finish();
      // The skill may be over before its bombs have burst, so wounds are counted two seconds
      // later.
      arena.Pass(2);
      CHECK((arena.Wounds() > 0) == !stepsAside);
      CHECK((!arena.boss->isImmortal && arena.boss->characterMovementController->IsControllerEnabled()));
    }
}

TEST_CASE("KaBone backs away while it reloads, and comes again with its first skill") {
  BossArena arena(kaBone, 5);
  arena.boss->isManualControl = false;
  arena.boss->ForceFollowHeroes();
  // With KaBoom as the only skill in the chain, nothing else can fill the 4 seconds of cooldown,
  // and the skill that comes again must be this one.
  arena.boss->monsterSkillManager->skills = {arena.boss->GetSkillComponent("KaBoom")};
  BaseSimpleMonsterSkill& skill = *arena.boss->monsterSkillManager->skills[0];
  skill.SetCooldown(4);
  arena.Pass(3);
  CHECK(glm::length(arena.boss->Position()) > 7);
  CHECK(arena.Within(8, [&] { return skill.IsInUse(); }));
}

TEST_CASE("bombers come for KaBone's call, run at once, and die with it") {
  BossArena arena(kaBone, 9);
  arena.Use("Summon", R"({"unitsSpawnId": "7"})");
  REQUIRE(arena.Within(2, [&] { return arena.battle->listMonsters.size() == 6; }));
  // The newest entry is taken, which is a bomber only because the line before has waited for the
  // list to fill.
  const Ref<BaseMonster> bomber = arena.battle->listMonsters.back();
  CHECK(arena.Within(1, [&] { return bomber->Get<KaBoooneMonster>()->isChasing; }));
  arena.boss->ChangeToDead(DeathType::Normal);
  // No time passes between his death and this check, so the bombers must go within the same call.
  CHECK(arena.battle->listMonsters.empty());
}

TEST_CASE("killed at any moment KaBone leaves nothing that hurts, and its next life fights like the first") {
  for (const char* id : kaBoneSkills)
    for (float after : {0.2f, 1.3f, 2.1f}) {
      CAPTURE(std::string(id));
      CAPTURE(after);
      BossArena arena(kaBone, 3.5f);
      arena.Use(id, R"({"rateDmg": 1, "unitsSpawnId": "7"})");
      arena.Pass(after);
      const Ref<BaseMonster> first = arena.boss;
      first->ChangeToDead(DeathType::Normal);
      // Noted after the death but before time runs on, so a bomb still on its way would raise the
      // count by the later check.
      const float wounds = arena.Wounds();
      CHECK(!Find<AOEIndicator>());
      REQUIRE(arena.Within(8, [&] { return !first->node->IsActive(); }));
      CHECK(arena.Wounds() == wounds);
      CHECK((!Find<KaBoneRollingBoom>() && !Find<KaboneCannonBall>()));
      arena.Bring(kaBone, arena.Member(0).Position() + forward * 3.0f);
      // The same object must come back; otherwise the checks below would say nothing about
      // leftovers of the first life.
      REQUIRE(arena.boss == first);
      CHECK((!first->isImmortal && !first->IsBusy()));
      arena.Use("KaBoom", R"({"rateDmg": 1})");
      arena.Finish();
      CHECK(arena.Wounds() > wounds);
    }
}

TEST_CASE("a thrown bomb flies to the side, rolls on, and bursts at a hero") {
  BossArena arena(kaBone, 12);
  const Ref<KaBoneShowTimeBoom> bomb =
      Copy(GetAsset<Node>("trials/thrown_bomb"), {-7, 0, 0}, Quat(1, 0, 0, 0))->Get<KaBoneShowTimeBoom>();
  bomb->SetBombData(*arena.boss, 40, 1.5f, right);
  arena.Pass(0.6f);
  // From x = -7 it must have covered more than 2.8 to the right without hurting anyone. The hit
  // that follows is exactly the 40 given above, so it lands once, and the bomb is gone after it.
  CHECK((bomb->node->Position().x > -4.2f && arena.Wounds() == 0));
  CHECK(arena.Within(2, [&] { return arena.Wounds() == 40; }));
  CHECK(!bomb);
}
