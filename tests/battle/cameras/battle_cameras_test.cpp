/*
 * Checks where the battle cameras stand and how wide their lens is. Most cases use FilmedBattle,
 * which puts up the real stage in a window of fixed size and lets the camera follow an empty squad
 * node. They move the squad, a boss or the map, let time pass until the camera has settled, and
 * compare its angle, its position or the pixel on which the squad appears. The last case tests
 * CameraFollow alone, without a battle.
 */
#include "engine/cameras/virtual_camera.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/physics/collider.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/cameras/battle_camera_confiner.h"
#include "game/battle/cameras/cam_mode_config.h"
#include "game/battle/cameras/camera_follow.h"
#include "game/battle/cameras/trigger_cam_clamp.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "tests/battle/test_battle.h"
#include "tests/engine/add_with.h"

using namespace Varnholt;

namespace {

// The mode is set before the stage is copied, as the lens depends on it. The window is 1080 by
// 1920, so the middle of the picture is at pixel 540, 960.
struct FilmedBattle : TestBattle {
  Node* squad = NewNode("Squad");
  Ref<VirtualCamera> camera;

  explicit FilmedBattle(BattleMode mode = BattleMode::Pvp) {
    Window::Resize({1080, 1920});
    battle->battleMode = mode;
    Copy(GetAsset<Node>("battle/battle_stage"));
    CoreBattleSceneStuff::instance->SetCamFollowTarget(squad);
    camera = Find<VirtualCamera>();
    Pass(1.2f);
  }
  static Vec2 PixelOf(Vec3 place) { return MainCamera()->ToScreen(place); }
};

}  // namespace

TEST_CASE("the kind of battle chooses the lens, which haze and depth allow for") {
  for (auto [mode, lens] : {std::pair{BattleMode::Tower, 6.0f}, {BattleMode::Pvp, 6.5f}}) {
    FilmedBattle game(mode);
    const View view = MainCamera()->GetView();
    CHECK(view.angle == lens);
    // How far away the camera seems to be once `standsBack` is taken off its real distance from
    // the origin; it should be about 27 for either lens.
    const float seemingDistance = glm::length(view.eye) - view.standsBack;
    CHECK(seemingDistance == doctest::Approx(27).epsilon(0.06));
    CHECK(view.near > 8);
  }
}

TEST_CASE("the lens widens as the squad leaves a boss, for each boss until its fight ends") {
  FilmedBattle game(BattleMode::Tower);
  bool isDynamic = true;
  SUBCASE("dynamic") {}
  SUBCASE("fixed") { isDynamic = false; }
  const_cast<bool&>(Qov::RemoteConfigSDK::Values().dynamicBossCam) = isDynamic;
  for (int round = 0; round < 2; ++round) {
    Node& boss = *NewNode("Boss");
    CamModeConfig::instance->SetBoss(boss);
    // The squad stays where it is and the boss is moved. The lens goes from 6 when near to 7.5
    // when far, and at 11.5 it is halfway, 6.75.
    for (auto [distance, lens] : {std::pair{30.0f, 7.5f}, {11.5f, 6.75f}, {2.0f, 6.0f}}) {
      boss.SetPosition(forward * distance);
      game.Pass(1.1f);  // just after the kind of battle has had its say
      CHECK(game.camera->angle == doctest::Approx(isDynamic ? lens : 6).epsilon(0.001));
    }
    game.events->onCallEndGame->Raise();
    // As far away as before, but the fight is over, so the lens must stay at 6. The second round
    // shows that a new boss widens it again.
    boss.SetPosition(forward * 30.0f);
    game.Pass(1);
    CHECK(game.camera->angle == doctest::Approx(6).epsilon(0.001));
  }
}

TEST_CASE("the camera stops before the rim of a map, and moves in on the squad at the end") {
  FilmedBattle game;
  Node* map = CoreBattleSceneStuff::EnvironmentRoot();
  Copy(GetAsset<Node>("map/floor"), map)->SetLocalScale({30, 1, 30});
  Copy(GetAsset<Node>("map/floor"), {0, 0, 25}, {}, map)->name = "Rim";
  CoreBattleSceneStuff::instance->confiner->Init();
  // Near the corner of the map the camera stops and the squad moves on, so it appears at least 160
  // pixels to the right of the middle and 140 off it in height.
  game.squad->SetPosition({15, 0, 15});
  game.Pass(2);
  CHECK(game.PixelOf(game.squad->Position()).x > 700);
  CHECK(game.PixelOf(game.squad->Position()).x < 1000);
  CHECK(game.PixelOf(game.squad->Position()).y > 1100);

  SUBCASE("won") { game.battle->CallEndGame(); }
  SUBCASE("lost") { game.battle->GameOver(); }
  // Won or lost, the camera now leaves its bounds: the squad is back in the middle at 540, and the
  // lens has narrowed from 6.5 to less than 4.
  game.Pass(1.45f);
  CHECK(game.PixelOf(game.squad->Position()).x == doctest::Approx(540).epsilon(0.01));
  CHECK(MainCamera()->angle < 4);
}

TEST_CASE("a zone bounds the camera while the squad is in it, and lets go of it when its stage goes") {
  FilmedBattle game;
  game.squad->SetLayer("Player");
  game.squad->Add<SphereCollider>();
  const Ref<Node> zone = Copy(GetAsset<Node>("map/camera_zone"));
  zone->SetLocalScale({20, 4, 20});
  FromValue(TypeOf<TriggerCamClamp>(), zone->Get<TriggerCamClamp>(), ParseJson(R"({"minX": -2, "maxX": 2})"));
  // Puts the squad at this x and gives the camera two seconds to arrive. Inside the zone it stops
  // at 2 or -2; outside it goes all the way, as to 30.
  const auto cameraAt = [&](float squadAt) {
    game.squad->SetPosition({squadAt, 0, 0});
    game.Pass(2);
    return MainCamera()->node->Position().x;
  };
  CHECK(cameraAt(8) == doctest::Approx(2));
  CHECK(cameraAt(30) == doctest::Approx(30).epsilon(0.01));
  CHECK(cameraAt(-8) == doctest::Approx(-2));
  // The squad doesn't move, yet losing its collider has to count as leaving the zone, and getting
  // it back as entering.
  game.squad->Get<SphereCollider>()->SetEnabled(false);  // as one who has fallen
  CHECK(cameraAt(-8) == doctest::Approx(-8).epsilon(0.01));
  game.squad->Get<SphereCollider>()->SetEnabled(true);
  CHECK(cameraAt(-8) == doctest::Approx(-2));
  Destroy(zone);
  CHECK(cameraAt(-8) == doctest::Approx(-8).epsilon(0.01));
}

TEST_CASE("a camera crosses its rectangle as its target crosses the map") {
  TestLoop loop;
  auto& camera = AddWith<CameraFollow>(*NewNode("Camera"), R"({
      "followSpeed": 100, "minX": -4, "maxX": 4, "minZ": -30, "maxZ": -10, "mapSizeX": 40, "mapSizeZ": 100,
      "camPosOffset": [9, 12, -1], "isLimitCamPosZ": true, "limitCamPosZ": -26})");
  camera.target = NewNode("Target");
  // The map reaches from -20 to 20 in x and from -50 to 50 in z. A target at x -20 puts the camera
  // at its least x, -4; z 0 is halfway between -30 and -10, and the offset makes -20 into -21. The
  // third target is off the map, so x stops at 4, and z would be -31 but is limited to -26. The
  // offset's 9 in x has no effect.
  for (auto [target, goal] :
       {std::pair<Vec3, Vec3>{{-20, 1, 0}, {-4, 13, -21}}, {{0, 0, 25}, {0, 12, -16}}, {{90, 0, -50}, {4, 12, -26}}}) {
    camera.target->SetPosition(target);
    loop.Pass(1);
    CHECK(glm::distance(camera.node->Position(), goal) < 0.01f);
  }
  // With a fixed height the camera takes the cached 7 instead of the target's height plus 12.
  FromValue(TypeOf<CameraFollow>(), &camera, ParseJson(R"({"isFixedY": true, "_cachedY": 7})"));
  loop.Pass(1);
  CHECK(camera.node->Position().y == doctest::Approx(7));
}
