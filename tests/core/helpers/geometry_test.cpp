/*
 * Checks plane geometry, collider overlaps, Bezier curves and flights along curves against values
 * that can be worked out by hand. Plain helpers are called directly, while colliders, curve
 * components and controllers sit on nodes of a test loop. In the last case one lambda launches a
 * rocket over the same two legs, and each subcase then lets time pass and looks at the node. It
 * holds that node by a Ref, because the node is gone once the flight has ended.
 */
#include "engine/physics/collider.h"
#include "engine/random/random.h"
#include "game/core/helpers/math_utils.h"
#include "game/core/motion/curves/bezier.h"
#include "game/core/motion/curves/bezier_curve.h"
#include "game/core/motion/curves/bezier_curve_movement_controller.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

// The tolerance is an absolute distance, enough for rounding in small coordinates. A NaN in either
// vector makes the comparison false, so it fails a check instead of slipping through.
static bool IsNear(Vec3 a, Vec3 b) { return glm::distance(a, b) < 1e-4f; }

TEST_CASE("points lie inside or outside, edges included") {
  using namespace MathUtils;
  // Swapping b and c reverses the winding, so the result must not depend on the order of the
  // corners.
  for (bool turned : {false, true}) {
    Vec2 a(0, 0), b(4, 0), c(0, 4);
    if (turned) std::swap(b, c);
    CHECK(IsPointInTriangle({1, 1}, a, b, c));
    // The long edge is the line x + y = 4, so (2, 2) lies right on it and counts as inside, while
    // (3, 2) with its sum of 5 is out.
    CHECK(IsPointInTriangle({2, 2}, a, b, c));
    CHECK(!IsPointInTriangle({3, 2}, a, b, c));
  }
  // With all corners in one place there is no area left, and even a distant point is reported as
  // inside.
  CHECK(IsPointInTriangle({9, 9}, {1, 1}, {1, 1}, {1, 1}));
  // The heights 50 and 7 have no influence: only x and z are compared.
  CHECK(PointInTriangle({1, 50, 1}, {0, 0, 0}, {4, 7, 0}, {0, 0, 4}));
  CHECK(IsPointInRectangle({3, 1}, {0, 2}, {4, 2}, {0, 0}, {4, 0}));
  CHECK(!IsPointInRectangle({3, 3}, {0, 2}, {4, 2}, {0, 0}, {4, 0}));

  TestLoop loop;
  Node* node = NewNode("body");
  auto* box = node->Add<BoxCollider>();
  // A radius of 1.5 just touches and 1.4 falls short, which puts the near face of the box at x =
  // 0.5.
  CHECK(MathfUtils::CheckOverlap(*box, {{2, 0, 0}, 1.5f}));
  CHECK(!MathfUtils::CheckOverlap(*box, {{2, 0, 0}, 1.4f}));
  node->SetPosition({0, 9, 0});
  auto* capsule = node->Add<CapsuleCollider>();
  CHECK(MathfUtils::CheckOverlap(*capsule, {{2, 0, 0}, 1.5f}));  // however high it stands
  CHECK(!MathfUtils::CheckOverlap(*capsule, {{2, 0, 0}, 1.4f}));
}

TEST_CASE("angles, roots and chance") {
  using namespace MathUtils;
  CHECK(IsNear(RotateVector(forward, 90), right));
  CHECK(ConvertAngleToPositive(-90) == 270);
  // The larger root comes first, a double root is listed twice, and an equation without real roots
  // gives an empty list.
  CHECK(GetQuadraticEquationVariables(1, -3, 2) == std::vector<float>{2, 1});
  CHECK(GetQuadraticEquationVariables(1, 2, 1) == std::vector<float>{-1, -1});
  CHECK(GetQuadraticEquationVariables(1, 0, 1).empty());
  // The two vectors are about 79 degrees apart, so this is no test for parallel vectors.
  CHECK(MathfUtils::IsVectorsSameDirection({1, 0, 0}, {1, 5, 0}));

  SeedRandom(1);
  std::vector<int> numbers = GetRandomIntList(5, 5);
  std::sort(numbers.begin(), numbers.end());
  CHECK(numbers == std::vector{0, 1, 2, 3, 4});
  CHECK(GetRandomIntList(-1, 5).empty());
  for (int i = 0; i < 50; ++i)
    CHECK(PointInTriangle(GetPointInTriangle({0, 0, 0}, {4, 0, 0}, {0, 0, 4}), {0, 0, 0}, {4, 0, 0}, {0, 0, 4}));
}

TEST_CASE("points and directions on curves") {
  Vec3 a(0, 0, 0), b(0, 0, 2), c(2, 0, 2), d(2, 0, 0);
  // At one half the four points weigh 1/8, 3/8, 3/8 and 1/8, so x = 2 * 3/8 + 2 * 1/8 = 1 and z =
  // 2 * 6/8 = 1.5.
  CHECK(IsNear(Bezier::GetPoint(a, b, c, d, 0.5f), {1, 0, 1.5f}));
  CHECK(IsNear(Bezier::GetPoint({a, b, c, d}, 0.5f), {1, 0, 1.5f}));
  // NaN is treated as the start of the curve, where the derivative is 3 * (b - a) = (0, 0, 6).
  CHECK(IsNear(Bezier::GetFirstDerivative(a, b, c, d, NAN), {0, 0, 6}));
  CHECK(IsNear(Normalized(Bezier::GetDirection({a, b, c, d}, 0.5f)), right));
  // A parameter beyond 1 stops at the last point. A single point is its own curve without a
  // direction, and no points at all give zero.
  CHECK(Bezier::GetPoint({a, d}, 1.5f) == d);
  CHECK(Bezier::GetPoint({d}, 0.5f) == d);
  CHECK(Bezier::GetPoint(std::vector<Vec3>(), 0.5f) == Vec3(0));
  CHECK(Bezier::GetDirection({d}, 0.5f) == Vec3(0));

  TestLoop loop;
  auto* curve = NewNode("curve")->Add<BezierCurve>();
  curve->node->SetPlace({0, 5, 0}, TurnAbout(up, 90));
  // The first local point is (1, 0, 0). The quarter turn about the vertical axis takes it to (0,
  // 0, -1), and the node's height adds the 5.
  CHECK(IsNear(curve->GetPoint(0), {0, 5, -1}));
  CHECK(IsNear(curve->GetDirection(0.3f), -forward));
  CHECK(IsNear(curve->ProjectPoints()[3], {0, 5, -4}));
  curve->points[0] = Vec3(9);
  curve->Reset();
  CHECK(curve->GetLocalPoint(0) == right);
}

TEST_CASE("a flight along curves ends once and takes its object along") {
  TestLoop loop;
  int ends = 0;
  auto fly = [&](MovingType type, float value) {
    auto* flight = NewNode("rocket")->Add<BezierCurveMovementController>();
    flight->movingType = type;
    flight->SetMoveData(
        {{{0, 0, 0}, {4, 0, 0}}, {{4, 0, 0}, {4, 0, 8}}}, value, [] { return Vec3(0, 1, 0); }, [&] { ++ends; });
    return Ref<Node>(flight->node);
  };
  SUBCASE("by time") {
    Ref<Node> rocket = fly(MovingType::BY_TIME, 1);
    loop.Pass(0.5f);
    // By time, each leg takes the given second whatever its length: half a second is halfway along
    // the 4 units of the first, and the callback adds the height of 1.
    CHECK(IsNear(rocket->Position(), {2, 1, 0}));
    CHECK(IsNear(rocket->Forward(), right));
    loop.Pass(1);
    // At 1.5 s the rocket is in the middle of the second leg, which is 8 long. The end is due at 2
    // s.
    CHECK(rocket->Position().z == doctest::Approx(4).epsilon(0.05));
    CHECK(ends == 0);
    loop.Pass(1);
    CHECK(ends == 1);
    CHECK(!rocket);
  }
  SUBCASE("by speed") {
    Ref<Node> rocket = fly(MovingType::BY_SPEED, 4);
    loop.Pass(0.5f);
    CHECK(rocket->Position().x == doctest::Approx(2).epsilon(0.05));
    // By speed, the height from the callback is not added. The 12 units of both legs take 3 s at
    // speed 4.
    CHECK(rocket->Position().y == 0);
    loop.Pass(3);
    CHECK(ends == 1);
    CHECK(!rocket);
  }
  SUBCASE("too slow for a single place") {
    Ref<Node> rocket = fly(MovingType::BY_SPEED, 0.1f);
    loop.Pass(1);
    CHECK(rocket->Position() == Vec3(0));
    auto* flight = rocket->Get<BezierCurveMovementController>();
    CHECK(flight->GetReversePointAndDirection(1).position.x == doctest::Approx(3).epsilon(0.01));
  }
}
