#include "game/battle/auto_rotate.h"
#include "game/battle/crab_jump_path.h"
#include "tests/engine/add_with.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("things turn after their delay, and a missile's only while it flies") {
  TestLoop loop;
  Node* wheel = AddWith<AutoRotate>(*NewNode("Wheel"), R"({"delay": 2})").node;
  auto* axe = &AddWith<AutoRotateWithVector>(*NewNode("Axe"), R"({"rotationSpeed": [0, 30, 0]})");
  loop.Pass(1);
  axe->OnGrounded();
  loop.Pass(2);
  CHECK(wheel->Degrees().y == doctest::Approx(45).epsilon(0.05));
  CHECK(axe->node->Degrees().y == doctest::Approx(30).epsilon(0.05));
  static_cast<IArrowVisual*>(axe)->OnStart();
  loop.Pass(1);
  CHECK(axe->node->Degrees().y == doctest::Approx(60).epsilon(0.05));
}

TEST_CASE("a jump's arc rises with its length, and is straight without a height") {
  TestLoop loop;
  auto* path = NewNode("Path")->Add<CrabJumpPath>();
  CHECK(path->GetApproxLength(8) == 0);
  path->Reset();
  CHECK(path->GetPoint(0.5f) == Vec3(2.5f, 1, 0));
  CHECK(path->GetApproxLength(1) == doctest::Approx(2 * std::hypot(2.5, 1)));
  path->arcByDistance = -1;
  CHECK(path->GetApproxLength(8) == doctest::Approx(5));
}
