#include "engine/graphics/camera.h"
#include "game/buildings/base_building.h"
#include "tests/battle/hud/test_hud.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(TestHud, "the arrow points at the gate of every stage until the squad is close") {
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
  hud->HideLastBuildingIndicator();
  put(Copy(GetAsset<Node>("pve/campaign_gate")), {0, 1});
  battle->hasGate = true;
  hud->ShowLastBuildingIndicator();
  CHECK(pointsTo({0, 1}));
}
