/*
 * Both subcases run on into the same MoveTo, so a ship that waited and one that has had no frame
 * yet must reach the berth alike, over a metre short after half a second and there three seconds
 * later.
 */
#include "game/map/ship.h"

#include "engine/assets/asset.h"
#include "engine/assets/pack.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("a ship waits at sea, stays on the water while time stands, and sails to where it was placed") {
  TestLoop loop;
  const Vec3 berth(3, -1.2f, -7);
  Node* ship = Copy(GetAsset<Node>("map/ship"), berth, Quat(1, 0, 0, 0));
  SUBCASE("after a long wait") {
    loop.Pass(30.5f);
    const Vec3 atSea = ship->Position();
    CHECK(atSea.z < berth.z - 3);
    CHECK(std::abs(atSea.y - berth.y) < 0.2f);
    // At time scale zero even five seconds must leave the position exactly equal.
    Time::SetScale(0);
    loop.Pass(5);
    CHECK(ship->Position() == atSea);
    Time::SetScale(1);
  }
  SUBCASE("sent off before its first frame") {}

  ship->Get<Ship>()->MoveTo();
  loop.Pass(0.5f);
  CHECK(ship->Position().z < berth.z - 1);
  loop.Pass(3);
  CHECK(glm::distance(ship->Position(), berth) < 0.2f);
}
