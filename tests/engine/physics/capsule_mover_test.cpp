/*
 * Pushes a CapsuleMover against box walls and checks where it ends. NewWall and NewWalker set up
 * the scene, and Move is called directly, without a frame in between, so each push starts where
 * the last one ended. The first test follows a planned path, the second makes thousands of random
 * pushes in a closed room.
 */
#include "engine/physics/capsule_mover.h"

#include "engine/physics/physics.h"
#include "tests/engine/physics/random_bodies.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

static BoxCollider* NewWall(Vec3 place, Vec3 size, float degrees = 0) {
  Node* node = NewNode("wall");
  node->SetPlace(place, FromDegrees({0, degrees, 0}));
  auto* box = node->Add<BoxCollider>();
  box->SetSize(size);
  return box;
}

static CapsuleMover* NewWalker(Vec3 place) {
  Node* node = NewNode("walker");
  node->SetPosition(place);
  auto* mover = node->Add<CapsuleMover>();
  // Puts the node's position at the walker's feet, not at its middle.
  mover->SetCenter({0, 1, 0});
  return mover;
}

static bool EndsNear(Vec3 a, Vec3 b) { return glm::distance(a, b) < 0.03f; }

TEST_CASE("a mover slides along walls and stops in corners") {
  TestLoop loop;
  NewWall({0, -0.5f, 0}, {40, 1, 40});  // the floor
  NewWall({5, 1, 0}, {1, 4, 20});
  NewWall({0, 1, 5}, {20, 4, 1}, 0);
  CapsuleMover* mover = NewWalker({0, 0.02f, 0});
  mover->Move({2, 0, 1});
  CHECK(EndsNear(mover->node->Position(), {2, 0.02f, 1}));
  // The wall's face is at x = 4.5 and the walker stops at 4, its radius of 0.5 away, while z still
  // goes on from 1 to 2.
  mover->Move({6, 0, 1});
  CHECK(EndsNear(mover->node->Position(), {4, 0.02f, 2}));
  mover->Move({1, 0, 9});
  CHECK(EndsNear(mover->node->Position(), {4, 0.02f, 4}));
  mover->Move({1, 0, 1});
  CHECK(EndsNear(mover->node->Position(), {4, 0.02f, 4}));
  mover->Move({-1, -3, 0});  // slides on the floor too
  CHECK(EndsNear(mover->node->Position(), {3, 0.01f, 4}));
  mover->SetEnabled(false);
  mover->Move({-1, 0, 0});
  CHECK(EndsNear(mover->node->Position(), {3, 0.01f, 4}));
}

TEST_CASE("a mover never gets through a wall, however it is pushed") {
  TestLoop loop;
  RandomBodies random;
  for (int side = 0; side < 4; ++side)
    NewWall(FromDegrees({0, side * 90.0f, 0}) * Vec3(0, 0, 6), {14, 6, 1}, side * 90.0f);
  for (int i = 0; i < 6; ++i) NewWall(Flat(random.Point(5)), {1, 6, 1}, random.Number(0, 90));
  CapsuleMover* mover = NewWalker({0, 0, 0});
  for (int i = 0; i < 3000; ++i) {
    // Up to 2 along each axis, more than the walls are thick, so a mover that only tested its end
    // place could jump across.
    mover->Move(Flat(random.Point(2)));
    Vec3 place = mover->node->Position();
    REQUIRE(std::max(std::abs(place.x), std::abs(place.z)) < 5.01f);
    Body body = mover->WorldBody();
    // Slightly thinner, so that leaning on a wall does not count as being inside it.
    body.radius -= 0.002f;
    REQUIRE(OverlapBody(body).size() == 1);  // itself
  }
}
