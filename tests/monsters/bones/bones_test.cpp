/*
 * Plays short fights in a MonsterArena and checks what becomes of skeletons and footmen that are
 * felled, struck or orphaned in the middle of a rise, a volley, a charge or a shot. Each case
 * builds its own arena, spawns monsters by asset key, lets game time run through Pass, Within and
 * TimeUntil, and then reads health, kills or the battle's monster list. The steps build on the
 * time that earlier ones have used up, so a longer or shorter Pass shifts the moment under test.
 */
#include "game/combat/movement/jump_controller.h"
#include "game/monsters/bones/chopping_bone.h"
#include "game/monsters/bones/cross_bone.h"
#include "game/monsters/bones/cross_bow_man_mega_arrow_attack_box.h"
#include "game/monsters/skills/monster_charge_skill.h"
#include "game/monsters/states/monster_states.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

constexpr const char *chopper = "monsters/chopping_bone", *marine = "monsters/cross_bone",
                     *footman = "monsters/footman", *sapper = "monsters/crossbowman";

// The damage of 1e9 dwarfs the 500 health of a chopping bone, so one call is enough to empty it.
void Fell(BaseMonster& monster) { monster.GetHit(1e9f, false, false, nullptr, false); }
bool Glows(BaseMonster& monster) { return monster.node->FindChild("SoulFire")->IsActive(); }

template <class T>
size_t CountOf() {
  return FindAll<T>(false).size();
}

}  // namespace

TEST_CASE("a chopping bone gets up once in each life, with full health and rid of all that it suffered") {
  MonsterArena arena;
  arena.Hero({0, 0, -12});
  int removals = 0;
  BaseMonster* body = nullptr;
  // The second round has to get the same body back, which shows that the one revival is granted
  // anew and not used up by the life before.
  for (int life = 1; life <= 2; ++life) {
    CAPTURE(life);
    BaseMonster& bone = arena.Spawn(chopper, Vec3(0), [&](BaseMonster&) { ++removals; });
    CHECK((!body || body == &bone));
    body = &bone;
    // Slow and stun are given 60, far more than lying and rising take, so if they are gone
    // afterwards the revival has removed them and they haven't just run out.
    bone.SlowDown(nullptr, 0.5f, 60);
    bone.Burn(nullptr, 60, 1, nullptr);
    bone.Stun(60);
    Fell(bone);
    CHECK((bone.IsDead() && Glows(bone)));
    // The first fall isn't reported as a removal: the count is still 0 in life 1, and still 1 from
    // the round before in life 2.
    CHECK(removals == life - 1);
    const Vec3 place = bone.Position();
    // The bone lies for 3 seconds and then plays its Revival clip, and it counts as dead until
    // both are over.
    CHECK(TimeUntil(arena, [&] { return !bone.IsDead(); }) == About(3 + FigureOf(bone).FindClip("Revival")->length));
    CHECK(bone.Position() == place);
    CHECK(!Glows(bone));
    CHECK(!bone.IsStunned);
    CHECK(bone.characterStasController->GetSlowVal() == 1);
    // A burn that had outlived the fall would have time to bite here, so full health after the
    // wait shows that it is out.
    arena.Pass(1.5f);
    CHECK(bone.characterHeath->hp == 500);
    CHECK(removals == life - 1);

    Fell(bone);
    CHECK(!Glows(bone));
    CHECK(removals == life);
    CHECK(arena.battle->listMonsters.empty());
    // The body must be inactive before the next round spawns, or the spawn couldn't hand out the
    // same one.
    REQUIRE(arena.Within(4, [&] { return !bone.node->IsActive(); }));
  }
}

TEST_CASE("a chopping bone that is felled as it lands from a leap fights on once it has got up") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  auto& bone = dynamic_cast<ChoppingBone&>(arena.Spawn(chopper, {0, 0, 6}));
  bone.SetDataJump(*GetAsset<Node>("monsters/chopping_bone_boss").Get<JumpController>(), nullptr);
  bone.Jump({0, 0, 3}, true);
  // The wait ends on the first check that finds the leap over, so the blow falls right at the
  // landing.
  REQUIRE(arena.Within(4, [&] { return !bone.IsPlaced(); }));
  Fell(bone);
  CHECK(arena.Within(10, [&] { return hero.Hp() < 1000; }));
}

TEST_CASE("a chopping bone that lies there when its stage ends goes without a kill, and is off the list") {
  for (float lain : {1.0f, 3.5f})  // as a heap, and while it gets up
    for (bool isSwept : {false, true}) {
      CAPTURE(lain);
      CAPTURE(isSwept);
      MonsterArena arena;
      int removals = 0;
      BaseMonster& bone = arena.Spawn(chopper, Vec3(0), [&](BaseMonster&) { ++removals; });
      Fell(bone);
      // Read after the fall, so the last check covers only what the end of the stage adds.
      const int kills = arena.battle->KillCount();
      arena.Pass(lain);
      if (isSwept) bone.CallEndGame();
      arena.battle->isNewEndGame = !isSwept;
      // The flag is up for just this tenth of a second, and the lying bone has to notice it in
      // that time.
      arena.Pass(0.1f);
      arena.battle->isNewEndGame = false;  // the next stage has begun
      REQUIRE(arena.Within(1.1f, [&] { return arena.Parked(chopper) == 1; }));
      CHECK(removals == 1);
      CHECK(arena.battle->listMonsters.empty());
      CHECK(arena.battle->KillCount() == kills);
    }
}

TEST_CASE("all bolts of a volley fly where its target stood when it began to aim") {
  for (bool stepsAside : {false, true}) {
    CAPTURE(stepsAside);
    MonsterArena arena;
    TestUnit& hero = arena.Hero();
    BaseMonster& shooter = arena.Spawn(marine, {0, 0, 4});
    shooter.ForceAddTarget(&hero);
    REQUIRE(arena.Within(4, [&] { return shooter.IsAttacking(); }));
    arena.Pass(0.2f);
    if (stepsAside) hero.node->SetPosition({1.5f, 0, 0});
    shooter.CheckTakeDamage(1, true, false, &hero);  // who looks round now still shoots as it aimed
    arena.Pass(1.4f);
    // A volley is three bolts of 10 each, so a target that stays drops from 1000 to 970, while one
    // that stepped 1.5 aside loses nothing.
    CHECK(hero.Hp() == (stepsAside ? 1000 : 970));
  }
}

TEST_CASE("a crossbow skeleton that falls in its volley shoots no more, and its next life begins with three bolts") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  BaseMonster& shooter = arena.Spawn(marine, {0, 0, 4});
  // At 990 exactly one bolt has struck, so the shooter is killed with its volley unfinished.
  REQUIRE(arena.Within(5, [&] { return hero.Hp() == 990; }));
  arena.NextLife(shooter, {0, 0, 4});
  arena.Pass(0.5f);
  const float before = hero.Hp();
  // One more bolt may have been in the air already, which allows 990 - 10 = 980 but no less.
  CHECK(before >= 980);
  REQUIRE(arena.Within(5, [&] { return hero.Hp() < before; }));
  arena.Pass(1);
  // A full volley costs 30. If the count of the broken volley were carried over, the new life
  // would shoot fewer bolts and the loss would be smaller.
  CHECK(hero.Hp() == before - 30);
}

TEST_CASE("a footman charges first, heeds no hit meanwhile, and leaves nothing behind when he falls in it") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero();
  BaseMonster& man = arena.Spawn(footman, {0, 0, 8});
  auto& charge = *man.node->GetInChildren<MonsterChargeSkill>(true);
  // The first two moments kill him 0.5 and 1.2 seconds into the charge. The negative one waits for
  // its absolute value, 1 second, and then leaves the loop with him alive, so that this charge can
  // strike.
  for (float moment : {0.5f, 1.2f, -1.0f}) {
    CAPTURE(moment);
    man.ForceAddTarget(&hero);
    REQUIRE(arena.Within(4, [&] { return charge.isActing; }));
    arena.Pass(std::abs(moment));
    man.CheckTakeDamage(1, true, false, &hero);
    CHECK(!man.IsStoppedByHit());
    if (moment < 0) break;
    arena.NextLife(man, {0, 0, 8});
    CHECK(!charge.isDashing);
    CHECK(!man.node->FindChild("Charge/Lance")->IsActive());
  }
  REQUIRE(arena.Within(1, [&] { return hero.Hp() < 1000; }));
  // The hero isn't healed between rounds, so 985 means one hit of 15 and no harm from the two
  // charges that were cut short.
  CHECK(hero.Hp() == 985);
}

TEST_CASE("a powder bolt bursts once: at who is hit, or a while after it has stuck in the ground") {
  for (const char* how : {"hit", "missed", "orphaned"}) {
    CAPTURE(how);
    MonsterArena arena;
    TestUnit &hero = arena.Hero(), &friendBeside = arena.Hero({1, 0, 0}), &afar = arena.Hero({0, 0, -9});
    BaseMonster& shooter = arena.Spawn(sapper, {0, 0, 4});
    shooter.ForceAddTarget(&hero);
    REQUIRE(arena.Within(4, [&] { return CountOf<CrossBowManMegaArrowAttackBox>() == 1; }));
    // The shooter is under manual control from here on, so that the damage and the box count
    // belong to this one bolt.
    shooter.isManualControl = true;
    if (how != std::string("hit"))
      for (TestUnit* unit : {&hero, &friendBeside}) unit->node->SetPosition(unit->Position() - Vec3(5, 0, 0));
    if (how == std::string("hit")) {
      REQUIRE(arena.Within(1, [&] { return hero.Hp() < 1000; }));
    } else {
      REQUIRE(arena.Within(1, [&] { return FindNode("blast_ring(Clone)"); }));
      const Vec3 ring = FindNode("blast_ring(Clone)")->Position();
      // Both step back to one metre on either side of the stuck bolt before it bursts, so a single
      // blast should reach them both.
      hero.node->SetPosition(Flat(ring) + Vec3(1, 0, 0));
      friendBeside.node->SetPosition(Flat(ring) - Vec3(1, 0, 0));
      if (how == std::string("orphaned")) Destroy(shooter.node);
      arena.Pass(1.3f);
    }
    // A burst takes 10 from each of the two, once, whether the bolt hit or stuck. With its shooter
    // destroyed it hurts nobody.
    const float left = how == std::string("orphaned") ? 1000 : 990;
    CHECK(hero.Hp() == left);
    CHECK(friendBeside.Hp() == left);
    CHECK(afar.Hp() == 1000);
    arena.Frame(2);
    CHECK(CountOf<CrossBowManMegaArrowAttackBox>() == 0);
    CHECK(!FindNode("blast_ring(Clone)"));
  }
}
