/*
 * Draws a fighter behind a wall and finds out from a single pixel whether he can be seen through
 * it. The fixture opens a window, sets up three quality levels, picks one and then builds the
 * stage, the wall and the fighter. The test compares pictures with and without the fighter, before
 * and after a change of the window's size.
 */
#include "engine/figures/figure.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/meshes/shapes.h"
#include "engine/graphics/window.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/core/look/quality_manager.h"
#include "tests/battle/test_battle.h"

using namespace Varnholt;

namespace {

/// The battle's own cameras look at a wall with somebody behind it.
struct WallBattle : TestBattle {
  Ref<Node> fighter = NewNode("Fighter");

  /// Counted from the best quality.
  explicit WallBattle(int quality) {
    Window::Open({"", {270, 480}, true});
    auto* values = NewNode("Values")->Add<Qov::RemoteConfigSDK>();
    // The entries run from best to worst. The second also has the outline enabled, yet the test
    // expects the fighter to show through just with the first.
    values->remoteConfigData.qualitySettings = R"([{"vram": 4000, "enableShadows": true, "enableOutline": true},
                                                   {"vram": 2000, "enableOutline": true}, {"vram": 0}])";
    values->EndLoad();
    auto* manager = NewNode("Quality")->Add<QualityManager>();
    Frame();
    manager->SwitchQualityByLevel(quality);
    // A panel over the sampled pixel would make both pictures equal and hide the effect.
    panels->SetActive(false);

    Copy(GetAsset<Node>("battle/battle_stage"));
    CoreBattleSceneStuff::instance->SetCamFollowTarget(NewNode("Squad"));
    auto* wall = NewNode("Wall")->Add<MeshRenderer>();
    wall->SetMesh(MeshData(ShapeMesh(Shape::Box, Detail::Low)));
    // Half of the height of 5, so that the wall stands on the ground.
    wall->node->SetPosition(up * 2.5f);
    wall->node->SetLocalScale({8, 5, 1});
    fighter->SetPosition({0, 0, 2});
    fighter->SetLayer("Enemy");
    fighter->Add<Figure>()->SetModel(&GetAsset<FigureModel>("monsters/bones/bone_brute"));
    Pass(1.2f);
  }
  ~WallBattle() { Window::Close(); }

  bool ShowsThrough() {
    // Taken once, one unit above his feet and while he is active, so both pictures are read at the
    // same spot.
    const Vec3 pixel = MainCamera()->ToScreen(fighter->Position() + up);
    auto paint = [&] {
      Frame(2);
      // The camera counts y from the bottom and the window from the top: at a height of 480, y = 0
      // becomes row 479.
      return Pack(Window::PixelAt({int(pixel.x), Window::Size().y - 1 - int(pixel.y)}));
    };
    const uint32_t with = paint();
    fighter->SetActive(false);
    const uint32_t without = paint();
    // Put back so that the check can be repeated after the resize.
    fighter->SetActive(true);
    return with != without;
  }
};

}  // namespace

TEST_CASE("whoever fights behind a wall shows through it, in any size of the screen, where the quality allows for it") {
  for (int quality : {0, 1, 2}) {
    CAPTURE(quality);
    WallBattle game(quality);
    CHECK(game.ShowsThrough() == (quality == 0));
    Window::Resize({270, 400});
    CHECK(game.ShowsThrough() == (quality == 0));
  }
}
