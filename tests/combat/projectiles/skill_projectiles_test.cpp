/*
 * Launches the projectiles of several skills from known places at known speeds, then checks where
 * they come down, whom they hurt and that they are gone afterwards. Most tests hold the projectile
 * in a Ref, which becomes empty when it is destroyed, and let the arena's clock run to just before
 * or just after the expected moment. The last test needs no arena and moves a HighArc forward by
 * hand.
 */
#include "game/combat/projectiles/bezier_attack_box.h"
#include "game/combat/projectiles/evil_spirits_attack.h"
#include "game/combat/projectiles/high_arc.h"
#include "game/combat/projectiles/ice_meteor_controller.h"
#include "game/combat/projectiles/rain_particle_controller.h"
#include "game/combat/projectiles/stone_shards_attack.h"
#include "tests/combat/box_arena.h"

using namespace Varnholt;

TEST_CASE("a rocket comes down where its target has gone, or where that died") {
  for (bool dies : {false, true}) {
    BoxArena arena;
    TestUnit& monster = arena.Monster({0, 0, 8});
    Ref<BezierAttackBox> rocket = &BoxArena::Make<BezierAttackBox>("bezier_rocket");
    rocket->SetData(1, arena.hero.Get(), nullptr);
    Vec3 end(0);
    rocket->SetTarget(&monster, {0, 0, 8}, 1, {{up, {0, 6, 4}, {0, 0, 8}}}, [&](Vec3 place) { end = place; });
    monster.node->SetPosition({2, 0, 8});
    // Gives the rocket time to notice the target's first move, to x = 2, which is the last place
    // it knows if the monster dies now.
    arena.Frame(2);
    // The monster is dead for one frame only. The rocket must remember the death: it comes down at
    // x = 2, not at 5, and leaves the revived monster at 1000.
    if (dies) monster.Dead(), arena.Frame(), monster.Revival(1);
    monster.node->SetPosition({5, 0, 8});
    arena.Pass(1.1f);
    CHECK(glm::distance(end, Vec3(dies ? 2 : 5, 0, 8)) < 0.3f);
    CHECK(monster.Hp() == (dies ? 1000 : 900));
    CHECK(FindNode("Blast") != nullptr);
    CHECK(!rocket);
  }
}

TEST_CASE("a meteor waits unseen, falls on a slant, lands once and leaves nothing") {
  BoxArena arena;
  Ref<IceMeteorController> meteor = &BoxArena::Make<IceMeteorController>("ice_meteor");
  const Vec3 point(3, 0, 4);
  std::vector<Vec3> landings;
  // The callback reads the meteor's position, so it must be called while the meteor still exists.
  meteor->SetData(point, 20, [&] { landings.push_back(meteor->node->Position()); });
  const Vec3 start = meteor->node->Position();
  CHECK(start.z > point.z);
  arena.Pass(0.1f);
  // It has neither moved nor shown itself yet, so it is still in its wait.
  CHECK(meteor->node->Position() == start);
  CHECK(!meteor->node->FindChild("Visual")->IsActive());
  arena.Pass(1);
  REQUIRE(landings.size() == 1);
  CHECK(glm::distance(landings[0], point) < 0.7f);
  CHECK(BoxArena::Shown("meteor_burst") == 1);
  arena.Pass(1.5f);
  CHECK(!meteor);
  CHECK(BoxArena::Shown("meteor_burst") == 0);
}

TEST_CASE("each drop of a rain damages all around it, until the rain ends or its owner is gone") {
  BoxArena arena;
  TestUnit &left = arena.Monster({-1, 0, 8}), &right = arena.Monster({1, 0, 8}), &far = arena.Monster({12, 0, 8});
  Ref<RainParticleController> rain = &BoxArena::Make<RainParticleController>("arrow_rain", {0, 0, 8});
  rain->SetOwner(arena.hero.Get(), 4, 0.5f, 2);
  rain->SetArrowData({.rootObjScale = 0.5f, .numArrowEmit = 3});
  // Without the loop the emission comes to an end, and the rain can finish by itself.
  rain->node->GetInChildren<Particles>()->SetLoops(false);
  SUBCASE("owned") {
    arena.Pass(1);
    // Three arrows at 50 each make the loss of 150. Both monsters lose the full sum, so a drop
    // isn't used up by the first one it hits.
    CHECK(left.Hp() == 850);
    CHECK(right.Hp() == 850);
  }
  SUBCASE("orphaned") {
    // The owner goes before the first drop has landed, so nobody is hurt.
    Destroy(arena.hero->node);
    arena.Pass(1);
    CHECK(left.Hp() == 1000);
  }
  arena.Pass(1.1f);
  CHECK(far.Hp() == 1000);
  CHECK(!rain);
}

static Ref<EvilSpiritsAttack> Conjure(BoxArena& arena, Vec3 target, float speed = 10) {
  auto& spirit = BoxArena::Make<EvilSpiritsAttack>("evil_spirit");
  spirit.SetData(1, arena.hero.Get(), nullptr);
  spirit.SetDataEvilSpirits(0.4f, 5, speed);
  spirit.MoveBezier(up, target);
  return &spirit;
}

TEST_CASE("a spirit swerves to either side, spirals onto its target and slows it") {
  for (auto [draw, side] : {std::pair{0.2, 2.5f}, {0.8, -2.5f}}) {
    BoxArena arena;
    TestUnit& monster = arena.Monster({0, 0, 10});
    // The draw is fixed before the spirit is launched, so the side is known: 0.2 leads it to x =
    // 2.5 and 0.8 to -2.5, seen halfway along the ten metres.
    ScriptRandom(RandomKind::Engine, {draw});
    Ref<EvilSpiritsAttack> spirit = Conjure(arena, {0, 1, 10});
    arena.Pass(0.5f);
    CHECK(glm::distance(spirit->node->Position(), Vec3(side, 1, 5)) < 0.01f);
    arena.Pass(1);
    CHECK(monster.Hp() == 900);
    CHECK(monster.characterStasController->GetSlowVal() == 0.4f);
    CHECK(!spirit);
  }
}

TEST_CASE("a spirit that has no way to go spins on the spot; one that never arrives ends after ten seconds") {
  BoxArena arena;
  // One spirit has its own starting point as its target. The other would need a hundred seconds
  // for ten metres at 0.1 a second, so the time limit has to end it.
  Ref<EvilSpiritsAttack> home = Conjure(arena, up), slow = Conjure(arena, {0, 1, 10}, 0.1f);
  arena.Frame();
  CHECK(glm::distance(home->node->Position(), Vec3(0.1f, 1, 0)) < 0.001f);
  arena.Pass(0.7f);
  CHECK(!home);
  arena.Pass(9.2f);
  // About 9.9 seconds have passed here, just short of the limit, and the next 0.2 go beyond it.
  CHECK(slow);
  arena.Pass(0.2f);
  CHECK(!slow);
}

TEST_CASE("a stone takes the high arc, and bursts at its target or where it falls short") {
  struct Case {
    float distance, degrees, burstsAt;
  };
  // At speed 10 a target 6 metres away can be met at two angles: the sine of twice the angle is
  // 9.81 * 6 / 100 = 0.589, which gives 18.03 or 71.97 degrees, and the steeper is expected. At 20
  // metres no angle reaches, so the stone falls short at about 9.4. At no distance at all the
  // angle is 45.
  for (Case one : {Case{6, 71.97f, 6}, {20, 27.01f, 9.4f}, {0, 45, 0}}) {
    CAPTURE(one.distance);
    BoxArena arena;
    arena.hero->Stats().crit = 1;
    // One monster stands 1.5 metres beside the burst and the other 3.5, on either side of its
    // radius of 2.
    TestUnit &near = arena.Monster({1.5f, 0, one.burstsAt}), &far = arena.Monster({3.5f, 0, one.burstsAt});
    Ref<StoneShardsAttack> stone = &BoxArena::Make<StoneShardsAttack>("stone_shard");
    stone->SetData(5, arena.hero.Get(), nullptr);
    stone->Init(up, {0, 1, one.distance}, 10, 2);
    // The angle to the vertical, taken from 90, is the elevation above the ground.
    CHECK(90 - DegreesBetween(stone->node->Forward(), up) == doctest::Approx(one.degrees).epsilon(0.001));
    arena.Pass(2.1f);
    // The list holds exactly one death, so the burst struck this monster down once and as a normal
    // death.
    CHECK(near.deathsTold == std::vector{DeathType::Normal});
    CHECK(far.Hp() == 1000);
    CHECK(!stone);
  }
}

TEST_CASE("a stone that falls into the sea is lost without a burst") {
  BoxArena arena;
  Ref<StoneShardsAttack> stone = &BoxArena::Make<StoneShardsAttack>("stone_shard");
  stone->Init({0, 1, 19}, {0, 1, 60}, 10, 2);
  arena.Pass(1.1f);
  CHECK(!stone);
  CHECK(BoxArena::Shown("stone_burst") == 0);
}

TEST_CASE("a high arc comes down on its target, also on a higher one") {
  for (Vec3 target : {Vec3(4, 0, 3), Vec3(-2, 2, 0)}) {
    HighArc arc(up, target, 10, 9.81f);
    // A heading with more than 0.8 upward is steeper than 53 degrees, which rules out the flat one
    // of the two possible arcs.
    CHECK((arc.Heading() * forward).y > 0.8f);
    // Steps of a thousandth of a second carry the place on until it is as far out as the target;
    // its height must then fit as well.
    Vec3 place = up;
    while (glm::length(Flat(place)) < glm::length(Flat(target))) place += arc.Advance(0.001f);
    CHECK(glm::distance(place, target) < 0.05f);
  }
}
