/*
 * Tests a lich against a full squad: where he blinks to, how a stun holds him up, when he may call
 * minions, and whether a death in the middle of a skill spoils his next life. LichArena sets up
 * the squad and brings him in through the real spawner, and Come can be called again to fetch him
 * for another life. The cases then start skills by name and watch clips, positions and the number
 * of skulls.
 */
#include "game/monsters/lich.h"

#include "engine/navigation/navigation.h"
#include "engine/scenes/lookup.h"
#include "game/monsters/harpies/curving_attack_box.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

/// A real squad that nothing kills and that strikes nobody.
struct LichArena : TestSquad {
  Ref<EnemySpawner> spawner = Copy(GetAsset<Node>("monsters/enemy_spawner"))->Get<EnemySpawner>();
  Ref<Lich> lich;

  LichArena() {
    BuildGround();
    stats.hp = 1e6f, stats.dmg = 0;
    Enter({1, 2, 3});
    // This has to stand before Come, whose spawning raises the error.
    AllowError("Exception:");  // the arena's tables know no monsters
    Come();
  }
  void Come() {
    lich = Await(spawner->SpawnEnemy("monsters/lich", true))->Get<Lich>();
    // The stats are handed to Init directly, in place of those that the tables lack.
    CharacterStasConfig own{.hp = 1000, .dmg = 10, .asp = 2, .range = 2.5f, .spd = 2, .attackProjectileSpeed = 8};
    lich->InitOnSpawn({0, 0, 4}, LookRotation(-forward));
    lich->Init(false, 1, nullptr, nullptr, &BattleController::ListHeroesAll(), true, &own);
  }
  BaseSimpleMonsterSkill& Skill(const char* name) {
    return *lich->node->FindChild(std::string("Skills/") + name)->Get<BaseSimpleMonsterSkill>();
  }
  bool Shoots() {
    const auto skulls = [] { return FindAll<CurvingAttackBox>(false).size(); };
    // Skulls that are still flying are waited out first, so that only a new shot counts.
    return Within(4, [&] { return skulls() == 0; }) && Within(12, [&] { return skulls() > 0; });
  }
};

}  // namespace

TEST_CASE("a lich blinks to a place at the end of his range around the squad, and shoots at once") {
  LichArena arena;
  REQUIRE(arena.Shoots());
  for (int i = 0; i < 4; ++i) {
    REQUIRE(arena.Within(4, [&] { return !arena.lich->IsAttacking(); }));
    arena.lich->monsterSkillManager->ResetAllCooldown();
    const Vec3 before = arena.lich->Position();
    arena.Skill("Blink").UseSkill();
    REQUIRE(arena.Within(3, [&] { return glm::distance(before, arena.lich->Position()) > 0.3f; }));
    const Vec3 offset = glm::abs(arena.lich->Position() - arena.squad->node->Position());
    // Both axes have to be at least 3.9 away, so an offset of (4.5, 4.2) passes while (5, 0)
    // fails: he must appear near a corner of the square around the squad.
    CHECK(std::min(offset.x, offset.z) > 3.9f);
    CHECK(std::max(offset.x, offset.z) < 5.1f);
    CHECK(TimeUntil(arena, [&] { return !FindAll<CurvingAttackBox>(false).empty(); }) == About(0.5 + 0.75));
    REQUIRE(arena.Within(4, [&] { return FindAll<CurvingAttackBox>(false).empty(); }));
  }
}

TEST_CASE("a stunned lich neither vanishes nor shoots before he has come to") {
  LichArena arena;
  REQUIRE(arena.Shoots());
  for (const char* moment : {"Summon", "TeleportEnd"}) {
    CAPTURE(moment);
    REQUIRE(arena.Within(4, [&] { return !arena.lich->IsAttacking(); }));
    arena.lich->monsterSkillManager->ResetAllCooldown();
    arena.Skill("Blink").UseSkill();
    REQUIRE(arena.Within(3, [&] { return FigureOf(*arena.lich).CurrentClip() == moment; }));
    arena.lich->Stun(2.5f);
    const auto acts = [&] {
      const std::string& clip = FigureOf(*arena.lich).CurrentClip();
      return clip == "TeleportStart" || clip == "Attack";
    };
    // He may do neither before the stun ends, and has to do one of them as soon as it does, so the
    // time must match its 2.5 seconds from both sides.
    CHECK(TimeUntil(arena, acts) == About(2.5));
  }
}

TEST_CASE("a lich calls the next minions when the last are dead") {
  LichArena arena;
  // The lich is a BaseMonster too, so one is taken off.
  const auto minions = [] { return FindAll<BaseMonster>(false).size() - 1; };
  arena.Skill("Call").InstantReady();
  REQUIRE(arena.Within(10, [&] { return minions() == 3; }));
  arena.Pass(1);
  arena.Skill("Call").InstantReady();
  // Even when made ready at once, the call stays closed while its three minions live.
  CHECK_FALSE(arena.Skill("Call").IsSkillReady());
  for (BaseMonster* one : FindAll<BaseMonster>(false))
    if (one != arena.lich.Get()) one->ChangeToDead(DeathType::Critical);
  // No time has passed since the deaths, so they alone have opened the skill.
  CHECK(arena.Skill("Call").IsSkillReady());
}

TEST_CASE("a lich killed in any moment of a blink or a call fights on in his next life") {
  LichArena arena;
  // Three skills at four moments make twelve deaths in one arena, so whatever one of them leaves
  // behind burdens the lives after it.
  for (const char* skill : {"Blink", "Call", "Skull"})
    for (float moment : {0.1f, 0.9f, 1.5f, 1.9f}) {
      CAPTURE(skill);
      CAPTURE(moment);
      REQUIRE(arena.Within(8, [&] { return arena.lich->HasTarget() && !arena.lich->IsAttacking(); }));
      arena.Skill(skill).UseSkill();
      arena.Pass(moment);
      arena.lich->ChangeToDead(DeathType::Critical);
      REQUIRE(arena.Within(3, [&] { return !arena.lich->node->IsActive(); }));
      // Come overwrites the reference, so the old address is kept to show that the same body
      // returns, with whatever its last life left in it.
      Lich* body = arena.lich.Get();
      arena.Come();
      REQUIRE(arena.lich == body);
      // A skill cut short by his death must not leave the movement controller switched off.
      CHECK(arena.lich->characterMovementController->IsControllerEnabled());
      CHECK(arena.Shoots());
    }
}
