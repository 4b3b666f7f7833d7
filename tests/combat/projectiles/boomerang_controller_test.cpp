/*
 * Throws blades and chakrams in a BoxArena and reads their flight from the health that monsters
 * lose, from the events that fire and from the place where the thrower catches them. Throw sets up
 * either kind, so a test names the prefab and lets time pass. With six metres out at ten a second,
 * each way takes about 0.6 seconds, and the waits in the tests are chosen around that.
 */
#include "game/combat/projectiles/boomerang_controller.h"

#include "game/combat/projectiles/chakram_controller.h"
#include "game/data/heroes/skill_data.h"
#include "tests/combat/box_arena.h"

using namespace Varnholt;
using State = BoomerangController::BoomerangState;

namespace {

/// Six metres out, at ten a second. A blade turns round at once, a chakram grinds for its `stay`.
struct Throw {
  // Becomes empty when the boomerang is destroyed, which is how the tests see that it has gone.
  Ref<BoomerangController> boomerang;
  std::optional<Vec3> caughtAt;

  Throw(BoxArena& arena, const std::string& name, float stay = 0) {
    boomerang = &BoxArena::Make<BoomerangController>(name);
    if (auto* chakram = boomerang->Get<ChakramController>())
      chakram->SetData(1, arena.hero.Get(), nullptr, 0.5f, 2);
    else
      boomerang->Get<AttackBox>()->SetData(1, arena.hero.Get(), nullptr);
    SkillData skill{.projectileRange = 3, .damageProjectileSpeed = 10};
    // The callback holds a pointer to this Throw, so the Throw must stay where it is while the
    // boomerang flies.
    boomerang->SetData(skill, arena.hero->node, {"Enemy"}, [this](Vec3 place) { caughtAt = place; }, stay);
  }
};

}  // namespace

TEST_CASE("a blade cuts on its way out and back, twice where it turns, and is caught near its thrower") {
  BoxArena arena;
  TestUnit &onTheWay = arena.Monster({0, 0, 3}), &atTheEnd = arena.Monster({0, 0, 6.5f});
  Throw blade(arena, "thrown_blade");
  arena.Pass(1.3f);
  // Out and back take about 1.2 seconds. The first monster is cut once on each way, the second
  // twice around the turn, and 1000 becomes 800 for both.
  CHECK(onTheWay.Hp() == 800);
  CHECK(atTheEnd.Hp() == 800);
  REQUIRE(blade.caughtAt);
  CHECK(glm::length(*blade.caughtAt) == doctest::Approx(0.8f));
  CHECK(!blade.boomerang);
}

TEST_CASE("a blade with several flights hops toward the nearest, while there is one") {
  for (bool hasTargets : {true, false}) {
    BoxArena arena;
    if (hasTargets) arena.Monster({-5, 0, 6}), arena.Monster({4, 0, 6});
    Throw blade(arena, "thrown_blade");
    // Three flights leave room for two hops. From the turn at z = 6 the monster on the right is 4
    // metres away and the one on the left 5, so the signs of the heading are 1 and then -1.
    blade.boomerang->SetMoveNumber(3);
    std::vector<float> hops;
    blade.boomerang->onReachTarget.Add([&] { hops.push_back(std::round(blade.boomerang->node->Forward().x)); });
    arena.Pass(3);
    CHECK(hops == (hasTargets ? std::vector<float>{1, -1} : std::vector<float>{}));
    CHECK(blade.caughtAt);
  }
}

TEST_CASE("a blade whose thrower is gone is gone too") {
  BoxArena arena;
  Throw blade(arena, "thrown_blade");
  // Without a thrower there is nobody to catch the blade, so it ends without calling back.
  Destroy(arena.hero->node);
  arena.Pass(0.7f);
  CHECK(!blade.boomerang);
  CHECK(!blade.caughtAt);
}

TEST_CASE("a chakram cuts in flight and grinds in its halt") {
  BoxArena arena;
  TestUnit& monster = arena.Monster({0, 0, 6});
  Throw chakram(arena, "chakram", 2);
  arena.Pass(0.8f);
  CHECK(chakram.boomerang->State() == State::STAY);
  // The loss grows from 125 to 200 to 300: first the cut on the way out and the start of the
  // grinding, then the rest of the grinding, and at last the cut on the way back.
  CHECK(monster.Hp() == 875);
  arena.Pass(1.7f);
  CHECK(monster.Hp() == 800);
  arena.Pass(1.2f);
  CHECK(monster.Hp() == 700);
  CHECK(chakram.caughtAt);
}

TEST_CASE("shields halt what is thrown once each, and it comes back") {
  for (std::string name : {"thrown_blade", "chakram"}) {
    for (int shields : {1, 2}) {
      CAPTURE(name);
      CAPTURE(shields);
      BoxArena arena;
      TestUnit& behind = arena.Monster({0, 0, 6.5f});
      for (int i = 0; i < shields; ++i) arena.GiveShield(arena.Monster({0, 0, 4}));
      Throw thrown(arena, name, 0.3f);
      int returns = 0;
      thrown.boomerang->onExitStayState.Add([&] { ++returns; });
      arena.Pass(1.4f);
      CHECK(thrown.caughtAt);
      // Two shields on one spot may halt it together or one after the other, so the count has an
      // upper bound only. What matters is that neither halts it twice.
      CHECK(returns <= shields);
      CHECK(behind.Hp() == 1000);
    }
  }
}

TEST_CASE("a shield halts a blade again that has left it") {
  BoxArena arena;
  Ref<Node> shield = arena.GiveShield(arena.Monster({0, 0, 5.5f})).node;
  Throw blade(arena, "thrown_blade");
  int returns = 0;
  blade.boomerang->onExitStayState.Add([&] { ++returns; });
  arena.Pass(0.5f);
  CHECK(returns == 1);
  // Moves the shield into the way back. The blade has left it in the meantime, so meeting it again
  // counts as a new halt.
  shield->SetPosition({0, 1, 1.5f});
  arena.Pass(1);
  CHECK(returns == 2);
  CHECK(blade.caughtAt);
}
