/*
 * Checks the components that change how a scene looks: burning figures, the blend of day and
 * night, evening light, outlines, animations in step and the shader clock. Each test builds a few
 * nodes, sets the fields from JSON or by links, lets frames or seconds pass and reads the result
 * from materials, lights or players. Nodes are often kept inactive while their fields are set, so
 * that a component finds them filled when it wakes.
 */
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/figures/figure.h"
#include "engine/graphics/light.h"
#include "engine/graphics/outline_renderer.h"
#include "engine/ui/image_view.h"
#include "game/core/look/day_night_control.h"
#include "game/core/look/dissolve_animation.h"
#include "game/core/look/environment_custom.h"
#include "game/core/look/outline_cam_register.h"
#include "game/core/look/set_unscaled_time_in_shader.h"
#include "game/core/motion/hero_ship_sync_animation.h"
#include "game/core/motion/play_animation.h"
#include "game/home/home_ui.h"
#include "tests/engine/add_with.h"
#include "tests/engine/animation/written_asset.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;
using doctest::Approx;

TEST_CASE("figures burn away together, once somebody says so") {
  TestLoop loop;
  Ref<Node> node = NewNode("knight");
  Figure* figures[2] = {node->Add<Figure>(), NewNode("horse", node.Get())->Add<Figure>()};
  Material dissolving("dissolve");
  // Both figures get the same material, but each has to burn with a copy of its own: the original
  // still reads 0 in the middle of the animation.
  for (Figure* figure : figures) figure->SetMaterial(dissolving);
  auto& animation = AddWith<DissolveAnimation>(*node, R"({"disappearTime": 1})");
  // Twice the disappearTime passes without effect, since the time counts only from the moment the
  // component is enabled.
  loop.Pass(2);
  CHECK(node);
  animation.SetEnabled(true);
  loop.Pass(0.5f);
  for (Figure* figure : figures)
    CHECK(figure->GetMaterial().GetFloat("_DissolveThreshold") == Approx(0.5).epsilon(0.05));
  CHECK(dissolving.GetFloat("_DissolveThreshold") == 0);
  // That makes 1.1 s of the 1 s allowed, so the knight is destroyed.
  loop.Pass(0.6f);
  CHECK(!node);
}

TEST_CASE("a background rests at day and at night, and on the way while the game is paused") {
  TestLoop loop;
  Node* node = NewNode("sky");
  node->Add<Rectangle>();
  auto* picture = node->Add<ImageView>();
  Ref<Material> material = NewAsset<Material>();
  material->SetShader("image_blend");
  node->SetActive(false);
  auto* control = node->Add<DayNightControl>();
  // The two values have different units. The blend moves by 1/100 per frame for a timeLerp of 100,
  // while timeRest is in seconds.
  FromValue(TypeOf<DayNightControl>(), control, ParseJson(R"({"timeLerp": 100, "timeRest": 2})"));
  Link(*control, "imgBg", picture);
  Link(*control, "dayNightMaterialXmas", material.Get());
  node->SetActive(true);
  loop.Frame();
  auto blend = [&] { return material->GetFloat("_BlendValue"); };
  float begin = blend();
  // The first rest lasts about 5 s, not the 2 s of timeRest, which holds for the rest at the other
  // end.
  loop.Pass(4.9f);
  CHECK(blend() == begin);
  loop.Pass(0.2f);
  loop.Frame(10);
  float later = blend();
  CHECK(later > begin);
  // The blend counts frames, yet it must stand still when the time scale is 0, although frames go
  // on.
  Time::SetScale(0);
  loop.Frame(10);
  CHECK(blend() == later);
  Time::SetScale(1);
  // These are the frames left at 1/100 each. The two extra ones make up for the cut-off fraction
  // and for rounding.
  loop.Frame(int((1 - later) * 100) + 2);
  CHECK(blend() == 1);
  loop.Pass(1.9f);
  CHECK(blend() == 1);
  loop.Pass(0.2f);
  // Fifty frames back from 1 end near 0.5. The tolerance is wide because the exact frame in which
  // the rest ends isn't fixed here.
  loop.Frame(50);
  CHECK(blend() == Approx(0.5).epsilon(0.2));
}

TEST_CASE("sun and sea of a scene get their evening light") {
  TestLoop loop;
  auto* sun = NewNode("Directional Light")->Add<DirectionalLight>();
  auto* sea = NewNode("water(Clone)")->Add<MeshRenderer>();
  Material water("water");
  sea->SetMaterial(water);
  // The component is handed neither the light nor the water, and has to find both in the scene.
  NewNode("environment")->Add<EnvironmentCustom>();
  loop.Frame(2);
  CHECK(sun->intensity == 0.5f);
  CHECK(sea->GetMaterial().GetColor("_ColorA").b == Approx(0.435));
  // Only the sea's own copy of the material is coloured; the shared one must stay as it was.
  CHECK(water.GetColor("_ColorA").b != Approx(0.435));
}

TEST_CASE("the home screen outlines what asks for it, also what was there first, but nobody on a card") {
  TestLoop loop;
  Node* hero = NewNode("hero");
  auto* figure = hero->Add<Figure>();
  // The hero asks for an outline before there is a home screen, so the screen must also pick up
  // earlier requests.
  hero->Add<OutlineCamRegister>();
  Node* onCard = NewNode("on a card");
  auto* shown = onCard->Add<Figure>();
  onCard->Add<OutlineCamRegister>();
  auto* lineOfCard = NewNode("card")->Add<OutlineRenderer>();
  // A figure that already belongs to another outline keeps it when the home screen collects its
  // own.
  lineOfCard->AddTarget(*shown);
  loop.Frame();
  Node* home = NewNode("home");
  auto* outline = home->Add<OutlineRenderer>();
  // The screen must not wake before selectionOutlineController is set.
  home->SetActive(false);
  auto* screen = home->Add<HomeUI>();
  screen->selectionOutlineController = outline;
  screen->SetEnabled(false);  // it has none of its buttons
  home->SetActive(true);
  loop.Pass(1.1f);
  CHECK(figure->Outline() == outline);
  CHECK(shown->Outline() == lineOfCard);
  // Hiding the figure takes it off the outline, and showing it again puts it back.
  hero->SetActive(false);
  CHECK(!figure->Outline());
  hero->SetActive(true);
  CHECK(figure->Outline() == outline);
}

TEST_CASE("two animations stay in step, and one begins with its object") {
  TestLoop loop;
  auto& clips = WrittenAsset<ClipSet>(R"({"clips": {"Sail": {"length": 1, "loop": true}, "Wave": {"length": 1}}})");
  auto& controller = WrittenAsset<AnimationController>(R"({"states": {"Sail": {}}})");
  controller.clips = &clips;
  Animator* ships[2] = {NewNode("hull")->Add<Animator>(), NewNode("sail")->Add<Animator>()};
  // The pause inside the loop starts the second ship 0.3 s after the first, so without help they
  // would stay 0.3 of a round apart.
  for (Animator* ship : ships) ship->SetController(&controller), loop.Pass(0.3f);
  Node* both = NewNode("ship");
  auto* sync = both->Add<HeroShipSyncAnimation>();
  Link(*sync, "gOb01", ships[0]->node);
  Link(*sync, "gOb02", ships[1]->node);
  loop.Pass(0.7f);
  CHECK(ships[1]->Progress() == Approx(ships[0]->Progress()));

  Node* flag = NewNode("flag");
  flag->SetActive(false);
  // The clip doesn't play by itself, so only PlayAnimation can have started it.
  auto& player = AddWith<ClipPlayer>(*flag, R"({"clip": "Wave", "playsByItself": false})");
  player.SetClips(&clips);
  loop.Frame();
  CHECK(!player.IsPlaying());
  flag->Add<PlayAnimation>();
  loop.Frame(2);
  CHECK(player.IsPlaying());
}

TEST_CASE("shaders hear of the time that goes on while the game is paused") {
  TestLoop loop;
  NewNode("clock")->Add<SetUnscaledTimeInShader>();
  // Game time now stands still, so the value can only match if it comes from real time.
  Time::SetScale(0);
  loop.Pass(2);
  CHECK(GlobalValues().GetFloat("_UnScaledTime") == Approx(Time::Real()));
}
