/*
 * Checks small moving things of the scene one by one: turning wheels and missiles, a jump's path,
 * a growing tomb, a copied heading and a shifted texture. Each case makes bare nodes, sets the
 * component's fields, lets the loop run and compares the resulting transform or material value.
 */
#include "game/battle/auto_rotate.h"
#include "game/battle/crab_jump_path.h"
#include "game/core/look/path_deco.h"
#include "game/core/motion/turning/auto_rotate_by_parent.h"
#include "game/core/motion/turning/follow_rotation_custom.h"
#include "game/heroes/tomb.h"
#include "tests/engine/add_with.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("things turn after their delay, and a missile's only while it flies") {
  TestLoop loop;
  Node* wheel = AddWith<AutoRotate>(*NewNode("Wheel"), R"({"delay": 2})").node;
  auto* axe = &AddWith<AutoRotateWithVector>(*NewNode("Axe"), R"({"rotationSpeed": [0, 30, 0]})");
  loop.Pass(1);
  // Stops the axe after one second at 30 degrees, so the next two seconds must add nothing. The
  // wheel has waited 2 of these 3 seconds and turned for one.
  axe->OnGrounded();
  loop.Pass(2);
  CHECK(wheel->Degrees().y == doctest::Approx(45).epsilon(0.05));
  CHECK(axe->node->Degrees().y == doctest::Approx(30).epsilon(0.05));
  // Flying again, it goes on from 30 to 60 and does not start over.
  static_cast<IArrowVisual*>(axe)->OnStart();
  loop.Pass(1);
  CHECK(axe->node->Degrees().y == doctest::Approx(60).epsilon(0.05));
}

TEST_CASE("a jump's arc rises with its length, and is straight without a height") {
  TestLoop loop;
  auto* path = NewNode("Path")->Add<CrabJumpPath>();
  // Before Reset the path has no points, so its length is 0 and not an error.
  CHECK(path->GetApproxLength(8) == 0);
  path->Reset();
  CHECK(path->GetPoint(0.5f) == Vec3(2.5f, 1, 0));
  // Even a request for one step goes through the middle point: two halves of hypot(2.5, 1), about
  // 5.39 together.
  CHECK(path->GetApproxLength(1) == doctest::Approx(2 * std::hypot(2.5, 1)));
  // Cancels the rise of the arc, which leaves the straight distance of 5.
  path->arcByDistance = -1;
  CHECK(path->GetApproxLength(8) == doctest::Approx(5));
}

TEST_CASE("a tomb rests while the game is paused, and grows anew whenever it is shown") {
  TestLoop loop;
  Node* tomb = AddWith<Tomb>(*NewNode("Tomb"), R"({"startScale": 0, "targetScale": 2, "animateTime": 1})").node;
  loop.Pass(0.5f);
  tomb->SetActive(false);
  loop.Pass(1);
  // Hiding it halfway drops the growth reached so far.
  CHECK(tomb->LocalScale() == Vec3(0));
  tomb->SetActive(true);
  Time::SetScale(0);
  // Longer than the whole animation, so growth by unscaled time would show here.
  loop.Pass(1.1f);
  CHECK(tomb->LocalScale() == Vec3(0));
  Time::SetScale(1);
  loop.Pass(1.1f);
  CHECK(tomb->LocalScale() == Vec3(2));
}

TEST_CASE("things take over a heading, spin on their own under a parent that turns, and shift a shared texture") {
  TestLoop loop;
  Node *ship = NewNode("Ship"), *flag = NewNode("Flag");
  ship->SetRotation(FromDegrees({20, 90, 0}));
  flag->SetRotation(FromDegrees({0, 0, 15}));
  Link(*flag->Add<FollowRotationCustom>(), "target", ship);
  loop.Frame();
  CHECK(flag->Degrees().y == doctest::Approx(90));
  // Just the heading is taken from the ship: its tilt of 20 is ignored and the flag keeps its own
  // roll of 15.
  CHECK(flag->Degrees().z == doctest::Approx(15));

  Node* wheel = NewNode("Wheel", ship);
  wheel->SetRotation(Quat(1, 0, 0, 0));
  wheel->Add<AutoRotateByParent>();
  // The ship turns by 150 degrees in this second, which must not be added to the wheel's own 90.
  for (int i = 0; i < 5; ++i) ship->Turn(up * 30.0f), loop.Pass(0.2f);
  CHECK(wheel->Degrees().y == doctest::Approx(90).epsilon(0.05));

  std::vector<MeshRenderer*> pieces = {NewNode("First")->Add<MeshRenderer>(), NewNode("Third")->Add<MeshRenderer>()};
  Node* path = NewNode("Path");
  // Off until the fields and renderers are set, so that the component starts with them in place.
  path->SetActive(false);
  auto* shared = path->Add<SharedMaterialUV>();
  FromValue(TypeOf<SharedMaterialUV>(), shared,
            ParseJson(R"({"tilings": [2, 1], "offsets": [[0, 0], [1, 0], [2, 0]]})"));
  // The gap must be skipped without shifting the others: the third renderer still gets the third
  // offset, (2, 0), after the tiling (2, 1).
  shared->renderers = {pieces[0], nullptr, pieces[1]};
  path->SetActive(true);
  loop.Frame();
  CHECK(pieces[1]->Values().GetVector("_MainTex_ST") == Vec4(2, 1, 2, 0));
}
