/*
 * Follows a boss's introduction from Show until it removes itself, checking that the main camera
 * and the map's music are off meanwhile and return afterwards.
 */
#include "game/battle/boss_intro.h"

#include "engine/cameras/camera_path.h"
#include "engine/graphics/camera.h"
#include "game/pve/pve_manager.h"
#include "game/pve/pve_map_loader.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

TEST_CASE("a boss's introduction takes camera and music, and gives both back") {
  MonsterArena arena;
  Copy(GetAsset<Node>("cameras/main_camera"));
  Node* parts = NewNode("Campaign");
  const Ref<PVEMapLoader> loader = parts->Add<PVEManager>()->pveMapLoader = parts->Add<PVEMapLoader>();
  loader->SetEnabled(false);
  const Ref<BossIntro> intro = Copy(GetAsset<Node>("trials/boss_intro"))->Get<BossIntro>();
  // Found by its place among the children, so the asset's order matters here.
  const Node& banner = *intro->node->Child(2);
  SUBCASE("shown at once") {}
  SUBCASE("after it has waited") {
    arena.Frame(2);
    CHECK(!intro->node->IsActive());
  }

  intro->Show({&arena.Spawn(soldier, {2, 0, 6}), &arena.Spawn(soldier, {6, 0, 6})});
  arena.Frame();
  CHECK(!MainCamera());
  CHECK(loader->stopMusic);
  // The soldiers stand at x 2 and 6, and the camera's path is centred between them, at 4.
  CHECK(intro->node->GetInChildren<CameraPath>()->node->Position().x == doctest::Approx(4).epsilon(0.05));
  // Each measurement starts where the one before ended: the banner comes after 0.48 seconds, stays
  // for 2, and a second later the introduction is gone, about 3.5 in all.
  CHECK(TimeUntil(arena, [&] { return banner.IsActive(); }) == About(0.48));
  CHECK(TimeUntil(arena, [&] { return !banner.IsActive(); }) == About(2));
  CHECK(TimeUntil(arena, [&] { return !intro; }) == About(1));
  CHECK(MainCamera());
  CHECK(!loader->stopMusic);
}
