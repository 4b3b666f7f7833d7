/*
 * Plays out the harpy boss's fights in simulated time and checks wounds, marks and her state at
 * chosen moments. Each case sets up a QueenArena, starts a cast or changes health and towers
 * directly, lets time run, and then looks at the result. The towers, the boss and the skill
 * manager are tied together: a tower's fall grounds her, falling health lengthens her chain of
 * skills, and her death must clear the towers and set all of that back.
 */
#include "game/bosses/harpy/harpy_boss.h"

#include "game/bosses/harpy/harpy_boss_tower.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "tests/bosses/boss_arena.h"
#include "tests/drivers/few_or_many.h"

using namespace Varnholt;

namespace {

constexpr const char* harpyKey = "monsters/harpy_boss";

struct QueenArena : BossArena {
  explicit QueenArena(float distance = 5) : BossArena(harpyKey, distance) {}
  HarpyBoss& Queen() { return static_cast<HarpyBoss&>(*boss); }
  // Writes hp directly, so no blow is dealt and no tower is involved. The boss can notice the
  // change only when frames run afterwards.
  void WoundTo(float share) { boss->characterHeath->hp = share * boss->characterHeath->maxHp; }
  void Fell(HarpyBossTower& tower) { tower.CheckTakeDamage(tower.GetMaxHP(), true, false, nullptr); }
  std::vector<HarpyBossTower*> Towers() { return FindAll<HarpyBossTower>(); }
};

}  // namespace

TEST_CASE("each tower that falls brings the harpy boss down for a while, and stands again later") {
  QueenArena arena;
  const std::vector<HarpyBossTower*> towers = arena.Towers();
  REQUIRE(towers.size() == 4);
  arena.Use("DustTornado");
  arena.Pass(1.2f);
  REQUIRE(Find<AOEIndicator>());
  CHECK(!arena.boss->CanBeAttacked(AttackType::Ground));
  // The tower must fall while the mark is still out; otherwise the next check couldn't show that
  // the fall breaks off her cast.
  arena.Fell(*towers[0]);
  CHECK((!Find<AOEIndicator>() && !arena.boss->IsBusy() && towers[0]->IsDead()));
  CHECK(arena.boss->CanBeAttacked(AttackType::Ground));
  CHECK(TimeUntil(arena, [&] { return !arena.Queen().isStunningInGround; }) == About(6));
  CHECK(arena.boss->characterMovementController->IsControllerEnabled());
  // This wait starts where the last one ended, so the tower stands again about 6 + 4 = 10 seconds
  // after its fall.
  CHECK(TimeUntil(arena, [&] { return !towers[0]->IsDead(); }) == About(4));
  CHECK(towers[0]->CurrentHealth() == towers[0]->GetMaxHP());
  arena.Fell(*towers[0]);
  CHECK(arena.Queen().isStunningInGround);
}

TEST_CASE("milestones of her health decide which chain the harpy boss uses; nothing hurts her while it changes") {
  QueenArena arena;
  // All steps wound the same boss, in falling order, so each builds on the level before. At
  // exactly 0.7 she is still at level 0; 0.69 brings level 1 and a second skill.
  struct {
    float health;
    int level;
    size_t skills;
  } const steps[]{{0.75f, 0, 1}, {0.7f, 0, 1}, {0.69f, 1, 2}, {0.39f, 2, 3}};
  for (const auto& step : steps) {
    CAPTURE(step.health);
    arena.WoundTo(step.health);
    arena.Frame(), arena.Frame();
    CHECK((arena.Queen().currBossLevel == step.level && arena.boss->monsterSkillManager->skills.size() == step.skills));
    CHECK(arena.boss->isImmortal == arena.Queen().isChanggingState);
    arena.Pass(2.2f);
    CHECK(!arena.boss->isImmortal);
  }
}

TEST_CASE("the harpy boss's casts hit who stays on their marks, and miss who walks off") {
  for (const char* id : {"DustTornado", "FeatherRain"})
    for (bool stepsAside : {false, true}) {
      CAPTURE(std::string(id));
      CAPTURE(stepsAside);
      QueenArena arena;
      arena.Use(id);
      // He may walk only once the mark lies there; if he left earlier, it might be laid where he
      // has gone.
      REQUIRE(arena.Within(2, [] { return Find<AOEIndicator>(); }));
      if (stepsAside) arena.Steer({1, 0});
      arena.Pass(1.6f);
      CHECK((arena.Wounds() > 0) == !stepsAside);
    }
}

TEST_CASE("whenever the harpy boss is killed, her towers go too, and her next life is like the first") {
  QueenArena arena;
  RandomSource moments;
  arena.Member(0).isImmortal = true;
  // The counter also picks the case. At life 7, 7 % 3 = 1 gives DustTornado, the odd number fells
  // a tower first, and 7 % 4 = 3 wounds her to 0.3.
  for (int life = FewOrMany(8, 100); life > 0; --life) {
    const char* skills[] = {"NormalAttack", "DustTornado", "FeatherRain"};
    const std::string id = skills[life % 3];
    const float moment = moments.Float(0.1f, 5);
    CAPTURE(id);
    CAPTURE(moment);
    if (life % 2) arena.Fell(*arena.Towers().at(0));
    if (life % 4 > 1) arena.WoundTo(0.3f);
    arena.Use(id.c_str());
    arena.Pass(moment);
    arena.boss->ChangeToDead(DeathType::Normal);
    arena.Frame();
    CHECK((arena.Towers().empty() && !Find<AOEIndicator>()));
    REQUIRE(arena.Within(6, [&] { return !arena.boss->node->IsActive(); }));
    arena.Bring(harpyKey, {0, 0, 5});
    arena.Frame();
    CHECK((arena.Towers().size() == 4 && arena.Queen().currBossLevel == 0 && !arena.boss->isImmortal));
    CHECK((arena.boss->monsterSkillManager->skills.size() == 1 && !arena.boss->CanBeAttacked(AttackType::Ground)));
  }
  // The hero was immortal to outlast the many lives. Now he can be hurt again and she acts by
  // herself, so a wound proves that the last life still fights.
  arena.boss->isManualControl = arena.Member(0).isImmortal = false;
  arena.boss->ForceFollowHeroes();
  CHECK(arena.Within(10, [&] { return arena.Wounds() > 0; }));
}
