/*
 * Checks the HUD's signs against the world: the arrow to a gate, chest or building, the arrow
 * ahead of the steered squad, and the rim that flashes at hits. The arrow cases hang a camera over
 * the squad that looks down, so that a direction on the ground and the one on the screen can be
 * compared as the same Vec2. Targets are put 9 units away and the arrow is read after a second.
 */
#include "engine/graphics/camera.h"
#include "engine/ui/graphic.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/health_component.h"
#include "tests/battle/hud/test_hud.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(TestHud, "the arrow points at the gate of every stage until the squad is close") {
  // World x becomes right on the screen and world z becomes up. The 0.01 keeps the view from being
  // exactly vertical, where "up" would have no direction.
  Copy(GetAsset<Node>("cameras/main_camera"), Vec3(0, 30, 0), LookRotation({0, -1, 0.01f}));
  const Vec3 squadPlace = squad->node->Position();
  for (Vec2 way : {Vec2(1, 0), Vec2(0, 1), Vec2(-1, 0)}) {
    Node* gate = Copy(GetAsset<Node>("pve/campaign_gate"));
    gate->SetPosition(squadPlace + Vec3(way.x, 0, way.y) * 9.0f);
    battle->hasGate = true;
    hud->ShowLastBuildingIndicator();
    Pass(1);
    REQUIRE(Shows("Seat"));
    const Vec2 shown = FindNode("Seat")->Position() - FindNode("TargetArrow")->Position();
    CHECK(glm::distance(glm::normalize(shown), way) < 0.05f);

    // At 2 units the target counts as reached and the seat hides. When the gate itself is
    // destroyed the arrow has to go as well, without a call to hide it.
    gate->SetPosition(squadPlace + Vec3(2, 0, 0));
    Frame();
    CHECK(!Shows("Seat"));
    Destroy(gate);
    Frame();
    CHECK(!Shows("TargetArrow"));
  }
}

TEST_CASE_FIXTURE(
    TestHud, "the arrow points at the last building that counts, at a chest until it is hidden, then at the gate") {
  Copy(GetAsset<Node>("cameras/main_camera"), Vec3(0, 30, 0), LookRotation({0, -1, 0.01f}));
  const Vec3 squadPlace = squad->node->Position();
  auto put = [&](Node* node, Vec2 way) {
    node->SetPosition(squadPlace + Vec3(way.x, 0, way.y) * 9.0f);
    return Ref(node);
  };
  auto pointsTo = [&](Vec2 way) {
    Pass(1);
    if (!Shows("Seat")) return false;
    const Vec2 shown = FindNode("Seat")->Position() - FindNode("TargetArrow")->Position();
    return glm::distance(glm::normalize(shown), way) < 0.05f;
  };
  const Ref<Node> house = put(NewNode("House"), {1, 0}), chest = put(NewNode("Chest"), {-1, 0});
  battle->buildings = {house->Add<BaseBuilding>()};
  house->Get<BaseBuilding>()->ApplyBuildingStats({.health = 10, .canBeDamaged = true});
  hud->ShowLastBuildingIndicator();
  CHECK(pointsTo({1, 0}));
  hud->ShowLastBuildingIndicator(chest);
  CHECK(pointsTo({-1, 0}));
  // The house is still in the battle's list afterwards, yet the arrow must choose the gate as soon
  // as there is one.
  hud->HideLastBuildingIndicator();
  put(Copy(GetAsset<Node>("pve/campaign_gate")), {0, 1});
  battle->hasGate = true;
  hud->ShowLastBuildingIndicator();
  CHECK(pointsTo({0, 1}));
}

TEST_CASE_FIXTURE(TestHud,
                  "an arrow stands ahead of the steered squad, closer to a lone hero, and goes with the thumb") {
  Copy(GetAsset<Node>("cameras/main_camera"), Vec3(0, 60, 0), LookRotation({0, -1, 0.01f}));
  const Node* arrow = FindNode("SteerArrow")->Child(0);
  const auto ahead = [&](Vec2 way) {
    Steer(way);
    Pass(0.6f);
    const Vec3 squadPlace = squad->node->Position();
    const Vec2 place = arrow->Position(), from = MainCamera()->ToScreen(squadPlace);
    // Projects a point one unit to the right to learn how many pixels a unit takes, so the result
    // doesn't depend on the camera's height or the window's size.
    const float pixelsOfMeter = MainCamera()->ToScreen(squadPlace + right).x - from.x;
    // Allows about 18 degrees between the arrow and the thumb's direction.
    CHECK(glm::dot(glm::normalize(place - from), way) > 0.95f);
    return glm::distance(place, from) / pixelsOfMeter;
  };
  CHECK(!arrow->IsActive());
  CHECK(ahead({0, 1}) == doctest::Approx(5).epsilon(0.1));
  CHECK(arrow->IsActive());
  Release();
  Frame(2);
  CHECK(!arrow->IsActive());
  Member(1).Dead();
  Member(2).Dead();
  CHECK(ahead({1, 0}) == doctest::Approx(3.5).epsilon(0.15));
}

TEST_CASE_FIXTURE(TestHud, "the rim of the screen flashes at hits that a hero can't take often, once at a time") {
  const auto hit = [&](float share) {
    HealthComponent& health = *Member(0).characterHeath;
    // The shares are of the full health. Before the last hit 5, 25 and 25 percent have been dealt,
    // so its 15 percent is about a third of what remains, while the first hit was a mere
    // twentieth.
    health.TakeDamage(health.maxHp * share, false, false, nullptr, false, false);
    Pass(0.5f);
    return FindNode("DangerRim")->Get<AlphaGroup>()->Alpha();
  };
  CHECK(hit(0.05f) == 0);
  CHECK(hit(0.25f) == doctest::Approx(0.5).epsilon(0.1));
  CHECK(hit(0.25f) == doctest::Approx(1).epsilon(0.1));
  Pass(1.1f);
  CHECK(FindNode("DangerRim")->Get<AlphaGroup>()->Alpha() == 0);
  CHECK(hit(0.15f) > 0.4f);  // a light one, but little is left
}
