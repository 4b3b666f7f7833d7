/*
 * Tests a charge that is announced by a lane on the ground, runs a fixed distance and leaves the
 * rhino stunned. The arena's constructor returns at the moment the wind-up begins, so the cases
 * can move the hero, hit the rhino or build a wall while the lane is still filling. Stopping
 * places and times are then compared with the constants below.
 */
#include "game/monsters/rhino.h"
#include "engine/scenes/lookup.h"
#include "game/bosses/rhino/rhino_charge_attack.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

// The wind-up and the daze are in seconds, the reach is in metres.
constexpr float windUp = 1.2f, reach = 5.2f, daze = 1.8f;

struct RhinoArena : MonsterArena {
  // Stands before the rhino is spawned, and within its reach of 5.2 m. Members are built in this
  // order, so it has somebody to charge at.
  TestUnit& hero = Hero({0, 0, -4.5f});
  BaseMonster& rhino = Spawn("monsters/rhino", Vec3(0));
  RhinoChargeAttack& charge = *rhino.Get<Rhino>()->ChargeAttack();

  RhinoArena() {
    REQUIRE(Within(3, [&] { return charge.IsCharging(); }));
  }
  bool IsLaneFilling() { return !FindAll<AOEIndicator>(false).empty(); }
};

}  // namespace

TEST_CASE("a rhino runs just down the lane that it has shown, and stands dazed") {
  RhinoArena arena;
  CHECK(arena.IsLaneFilling());
  SUBCASE("past whoever steps aside") {
    arena.hero.node->SetPosition({1.3f, 0, -3});
    CHECK(TimeUntil(arena, [&] { return !arena.IsLaneFilling(); }) == About(windUp));
  }
  SUBCASE("through whoever stays, who is shoved along") {
    REQUIRE(arena.Within(2, [&] { return arena.hero.Hp() < 1000; }));
  }
  SUBCASE("whatever hits it") {
    arena.hero.node->SetPosition({1.3f, 0, -3});
    // Twelve hits over 1.2 seconds cover the whole wind-up, and none may turn the rhino or break
    // the charge off.
    for (int i = 0; i < 12; ++i) arena.Pass(0.1f), arena.rhino.GetHit(1, false, false, &arena.hero, true);
  }
  // Noted before the rhino has stopped. Whoever has stepped aside must still be unhurt at the end.
  const bool isHurt = arena.hero.Hp() < 1000;
  REQUIRE(arena.Within(3, [&] { return arena.rhino.IsStunned; }));
  CHECK(IsNear(arena.rhino.Position(), {0, 0, -reach}, 0.01f));
  CHECK((arena.hero.Hp() < 1000) == isHurt);
  // Whoever was hit has been pushed from -4.5 to beyond the place where the rhino itself stops.
  CHECK((arena.hero.Position().z < -5.5f) == isHurt);
  CHECK(TimeUntil(arena, [&] { return !arena.rhino.IsStunned; }) == About(daze));
  CHECK(arena.Within(6, [&] { return arena.charge.IsCharging(); }));
}

TEST_CASE("nobody is safe beside or below a rhino") {
  for (int way = 0; way < 8; ++way)
    for (float distance : {0.2f, 1.2f}) {
      CAPTURE(way);
      CAPTURE(distance);
      MonsterArena arena;
      arena.Hero(TurnAbout(up, 45.0f * float(way)) * forward * distance);
      BaseMonster& rhino = arena.Spawn("monsters/rhino", Vec3(0));
      CHECK(arena.Within(5, [&] { return rhino.Get<Rhino>()->ChargeAttack()->IsCharging(); }));
    }
}

// The collider is there to stop a charge, and the obstacle makes paths lead around it. It is 20 cm
// thick, with its near face at z = -2.6.
static void BuildWall() {
  Node& wall = *NewNode("Wall");
  wall.SetPosition({0, 0, -2.7f});
  AddWith<BoxCollider>(wall, "{}").SetSize({6, 2, 0.2f});
  wall.Add<NavObstacle>();
}

TEST_CASE("a rhino comes round the wall behind which somebody stands, and charges there") {
  MonsterArena arena;
  BuildWall();
  TestUnit& hero = arena.Hero({0, 0, -4.5f});
  arena.Spawn("monsters/rhino", Vec3(0));
  CHECK(arena.Within(10, [&] { return hero.Hp() < 1000; }));
}

TEST_CASE("a wall stops a charge, also a thin one on a slow device") {
  for (float frame : {Time::step, 0.1f}) {
    RhinoArena arena;
    // Built after the charge has been aimed, so the lane already leads through it.
    BuildWall();
    arena.Frame(3);
    // In frames of a tenth of a second a fast body could step over 20 cm without ever touching
    // them.
    Time::SetFixedFrame(frame);
    REQUIRE(arena.Within(4, [&] { return arena.rhino.IsStunned; }));
    // It stops short of the wall by about its own size. Without one it would have come to -5.2.
    CHECK(arena.rhino.Position().z > -2.4f);
    CHECK(arena.rhino.Position().z < -1.6f);
  }
}
