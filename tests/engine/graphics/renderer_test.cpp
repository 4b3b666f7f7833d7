/*
 * Draws small scenes and judges them by single pixels of an 80 by 80 window. Each test builds a
 * Studio, which opens the window with one flat camera, places things with Show or by hand, runs a
 * frame of the loop and reads the result with At. A change to a node, material or camera shows
 * only after the next Frame, so each set of checks follows one. The same pattern serves materials,
 * batches, several cameras, outlines, water and shadows.
 */
#include "engine/graphics/renderer.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/frame_costs.h"
#include "engine/graphics/light.h"
#include "engine/graphics/meshes/static_batch.h"
#include "engine/graphics/outline_renderer.h"
#include "engine/graphics/painters/shore.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/window.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

/// A small window whose camera looks along z at the origin, four units high.
struct Studio {
  Studio() {
    Quality quality = Quality::Low();
    // Without shadows the colours read back depend only on the materials; the shadow test turns
    // them on again for itself.
    quality.shadowSize = 0;
    SetQuality(quality);
    Window::Open({"", {80, 80}, true});
    camera = NewNode("Camera")->Add<Camera>();
    camera->node->SetPosition({0, 0, -10});
    camera->isFlat = true, camera->halfHeight = 2, camera->main = true;
    camera->background = Color::Hex(0x000000);
  }
  ~Studio() { Window::Close(); }

  MeshRenderer* Show(Vec3 at, Color color) {
    auto* renderer = NewNode("Thing")->Add<MeshRenderer>();
    renderer->node->SetPosition(at);
    renderer->SetMesh(&Mesh::Quad());
    // Each thing begins with a material of its own, so painting one leaves the others as they are.
    renderer->OwnMaterial().SetShader("picture");
    renderer->OwnMaterial().SetColor("_Color", color);
    return renderer;
  }
  /// What shows at a place in the world.
  uint32_t At(float x, float y) {
    Vec3 pixel = camera->ToScreen({x, y, 0});
    // Four units fill 80 pixels, so one unit is 20. ToScreen counts rows from the bottom and
    // PixelAt from the top: the place (1, 1) becomes (60, 60) and is read at (60, 19).
    Color color = Window::PixelAt({int(pixel.x), 79 - int(pixel.y)});
    return Pack(color) & 0xffffff;
  }

  // A member, so it exists before the constructor's body opens the window, and the destructor
  // closes the window before the loop goes.
  TestLoop loop;
  Camera* camera;
};
// Packed colours hold red in the lowest byte, the reverse of the usual hex notation; At cuts off
// the opacity above them.
constexpr uint32_t red = 0x0000ff, green = 0x00ff00, blue = 0xff0000, black = 0;
const Color redPaint{1, 0, 0}, greenPaint{0, 1, 0}, bluePaint{0, 0, 1};

TEST_CASE("renderers show what their object, flag and layer say, in the frame in which it changes") {
  Studio studio;
  MeshRenderer* left = studio.Show({-1, 0, 0}, redPaint);
  MeshRenderer* right = studio.Show({1, 0, 0}, greenPaint);
  studio.loop.Frame();
  CHECK(studio.At(-1, 0) == red);
  CHECK(studio.At(1, 0) == green);
  CHECK(studio.At(0, 0) == black);

  left->SetVisible(false);
  right->node->SetPosition({1, 1, 0});
  studio.loop.Frame();
  CHECK(studio.At(-1, 0) == black);
  CHECK(studio.At(1, 0) == black);
  CHECK(studio.At(1, 1) == green);

  left->SetVisible(true);
  studio.camera->layers = LayerMask{"Default"};
  // Leaving the camera's layers hides the right thing although it is visible and active; the left
  // one keeps the default layer and stays.
  right->node->SetLayer("Enemy");
  studio.loop.Frame();
  CHECK(studio.At(-1, 0) == red);
  CHECK(studio.At(1, 1) == black);

  left->node->SetActive(false);
  studio.loop.Frame();
  CHECK(studio.At(-1, 0) == black);
}

TEST_CASE("an own material, a shared one and values of one renderer stand beside each other") {
  Studio studio;
  MeshRenderer *a = studio.Show({-1, 0, 0}, redPaint), *b = studio.Show({0, 0, 0}, redPaint),
               *c = studio.Show({1, 0, 0}, redPaint);
  Material& shared = a->GetMaterial();
  b->SetMaterial(shared), c->SetMaterial(shared);
  ParameterValues values;
  values.SetColor("_Color", greenPaint);
  // Values lie over the shared material for this renderer alone, without giving it a copy, as the
  // comparison of addresses below confirms.
  b->SetValues(values);
  // Asking for an own material parts c from the shared one, so its blue doesn't reach a, which
  // must stay red.
  c->OwnMaterial().SetColor("_Color", bluePaint);
  studio.loop.Frame();
  CHECK(studio.At(-1, 0) == red);
  CHECK(studio.At(0, 0) == green);
  CHECK(studio.At(1, 0) == blue);
  CHECK(&b->GetMaterial() == &shared);
  CHECK(&c->OwnMaterial() == &c->GetMaterial());

  // Now the shared material itself changes: a follows at once, and b does too because its
  // overriding values are cleared.
  shared.SetColor("_Color", bluePaint);
  b->SetValues({});
  studio.loop.Frame();
  CHECK(studio.At(-1, 0) == blue);
  CHECK(studio.At(0, 0) == blue);
}

TEST_CASE("what is half transparent mixes once with what lies behind it") {
  Studio studio;
  studio.Show({0, 0, 2}, {1, 1, 1})->node->SetLocalScale(4);
  auto* ball = studio.Show({0, 0, 0}, redPaint);
  ball->SetMaterial(Material::Usual());
  ball->SetMesh(MeshData(ShapeMesh(Shape::Sphere, Detail::High)));
  ball->OwnMaterial().SetColor("_Color", redPaint);
  studio.loop.Frame();
  // The second byte is green: nearly absent in the red ball, full in the white wall behind it.
  uint32_t solid = studio.At(0, 0) >> 8 & 255;
  ball->OwnMaterial().SetFloat("_Opacity", 0.5f);
  studio.loop.Frame();
  uint32_t faint = studio.At(0, 0) >> 8 & 255;
  // One mixing gives the mean of ball and wall, about 127 if the ball had no green. If the
  // sphere's far side mixed as well, only about a quarter of the wall would be left, near 64.
  CHECK(std::abs(int(faint) - int(solid + 255) / 2) < 12);
}

TEST_CASE("materials answer for the parameters of their shader") {
  Material water;
  water.SetShader("water");
  CHECK(water.Has("_ColorA"));
  CHECK_FALSE(water.Has("_Progress"));
  // The colour was never set, so this is the shader's own default.
  CHECK(water.GetColor("_TopFoamColor") == Color{1, 1, 1, 1});

  Material grid;
  grid.SetShader("placement_grid");
  Vec4 areas[] = {{0, 1, 3, 4}, {5, 6, 1, 2}};
  grid.SetVectors("_Bounds", areas);
  CHECK(grid.GetVectors("_Bounds").size() == 2);
}

TEST_CASE("a batch of static meshes is one draw, and its members hide, show and move") {
  Studio studio;
  Node* root = NewNode("Island");
  root->isStatic = true;
  std::vector<MeshRenderer*> tiles;
  for (int x = -1; x <= 1; ++x) {
    tiles.push_back(studio.Show({float(x), 0, 0}, greenPaint));
    tiles.back()->node->SetParent(root);
    tiles.back()->SetMaterial(Material::Usual());
    MeshData own;  // not the same mesh for any two
    own.Add(Mesh::Quad().Data(), Mat4(1), x == 0 ? redPaint : greenPaint);
    tiles.back()->SetMesh(std::move(own));
  }
  // Draws a frame and sums it up as text: a # for each tile that shows, a - for each that doesn't,
  // then the number of draw calls.
  auto shown = [&] {
    studio.loop.Frame();
    std::string text;
    for (int x = -1; x <= 1; ++x) text += studio.At(float(x), 0) == black ? '-' : '#';
    return text + " " + std::to_string(CostsOfFrame().drawCalls);
  };
  CHECK(shown() == "### 3");
  BatchStatic(*root);
  CHECK(shown() == "### 1");
  tiles[1]->SetVisible(false);
  // The hidden tile lies between the others, so what is left of the batch falls into two stretches
  // and takes two draws.
  CHECK(shown() == "#-# 2");
  tiles[1]->SetVisible(true);
  CHECK(shown() == "### 1");
  // The view ends two units above the middle, so at height 5 the tile is out of sight and must
  // have left its old place in the batch.
  tiles[0]->node->SetPosition({-1, 5, 0});
  CHECK(shown() == "-## 1");
  Destroy(tiles[2]->node);
  CHECK(shown() == "-#- 1");
}

TEST_CASE("cameras draw in the order of their depths, or into textures that others show") {
  Studio studio;
  studio.Show({0, 0, 0}, redPaint)->node->SetLayer("Enemy");
  studio.Show({0, 0, 0}, greenPaint)->node->SetLayer("Player");
  auto* over = NewNode("Second")->Add<Camera>();
  over->node->SetPosition({0, 0, -10});
  over->isFlat = true, over->halfHeight = 2, over->clearing = Clearing::Depth, over->layers = LayerMask{"Enemy"};
  studio.camera->layers = LayerMask{"Player"};
  // Both things stand at the same place, so the camera that draws last decides the colour. The
  // first one clears everything; the second clears only depth, which keeps the picture but lets
  // its own thing be drawn over it.
  for (int depth : {1, -1}) {
    over->depth = depth;
    over->clearing = depth > 0 ? Clearing::Depth : Clearing::Everything;
    studio.camera->clearing = depth > 0 ? Clearing::Everything : Clearing::Depth;
    studio.loop.Frame();
    CHECK(studio.At(0, 0) == (depth > 0 ? red : green));
  }

  CameraTexture picture;
  picture.Resize({16, 16});
  // The second camera now draws into the texture, with a view of 0.8 units instead of 4, so the
  // red thing fills more of the picture.
  over->texture = &picture, over->halfHeight = 0.4f;
  MeshRenderer* screen = studio.Show({1, 1, 0}, {1, 1, 1});
  screen->node->SetLayer("Player");
  screen->OwnMaterial().SetTexture("_MainTex", &picture);
  studio.loop.Frame();
  CHECK(studio.At(1, 1) == red);

  CHECK(MainCamera() == studio.camera);
  studio.camera->node->SetActive(false);
  // The second camera is still active but was never made the main one, so it doesn't step in.
  CHECK(MainCamera() == nullptr);
  // The picture is destroyed before the studio, so the camera must let go of it first.
  over->texture = nullptr;
}

TEST_CASE("an outline surrounds its targets, also behind other things") {
  Studio studio;
  MeshRenderer* target = studio.Show({0, 0, 0}, greenPaint);
  auto* outline = NewNode("Outline")->Add<OutlineRenderer>();
  outline->color = bluePaint, outline->width = 40;
  target->SetMesh([] {
    MeshData ball = ShapeMesh(Shape::Sphere, Detail::High);
    return ball;
  }());
  outline->AddTarget(*target);
  studio.loop.Frame();
  CHECK(studio.At(0, 0) == green);
  // This place lies just beside the ball, where nothing but the outline can show.
  CHECK(studio.At(0.6f, 0) == blue);
  outline->RemoveTarget(*target);
  studio.loop.Frame();
  CHECK(studio.At(0.6f, 0) == black);
}

TEST_CASE("an effect outlines what another camera sees and this one doesn't, unless its shader is left out") {
  Studio studio;
  const auto stand = [](Vec3 at, float size, const char* layer) {
    auto* renderer = NewNode(layer)->Add<MeshRenderer>();
    renderer->node->SetPosition(at);
    renderer->node->SetLocalScale(size);
    renderer->node->SetLayer(layer);
    renderer->SetMesh(MeshData(ShapeMesh(Shape::Box, Detail::Low)));
    return renderer;
  };
  // Seen from z = -10, the building at 0 stands before the enemy at 4. It reaches 0.9 to each side
  // and the enemy 0.5, so 0.7 is wall with nothing hidden behind it.
  stand({0, 1, 0}, 1.8f, "Building");
  MeshRenderer* hidden = stand({0, 1, 4}, 1, "Enemy");
  CameraTexture seen;
  seen.Resize({});
  // A child of the main camera at its very place and with the same height, so that the pixels of
  // its texture match those of the window.
  auto* second = NewNode("Second", studio.camera->node)->Add<Camera>();
  second->node->SetLocalPosition(Vec3(0));
  second->isFlat = true, second->halfHeight = 2, second->background = Color{0, 0, 0, 0};
  second->layers = LayerMask{"Enemy"}, second->texture = &seen;
  second->replacement = "occlusion", second->replacementTag = "DisableOutline";
  studio.loop.Frame();
  // Taken before the effect is set, as the colours to compare with.
  const uint32_t wall = studio.At(0, 1), beside = studio.At(0.7f, 1);

  Material lines("screen_outline");
  lines.SetTexture("_OcclusionTex", &seen);
  lines.SetFloat("_OutlineThickness", 14);
  studio.camera->effect = &lines, studio.camera->keepsDepth = true;
  studio.loop.Frame();
  CHECK(studio.At(0, 1) != wall);
  CHECK(studio.At(0, 1) != studio.At(0.47f, 1));  // a line around it
  CHECK(studio.At(0.7f, 1) == beside);

  // With this shader the enemy is left out of the second camera's picture, so the effect finds
  // nothing to mark and the plain wall returns.
  hidden->OwnMaterial().SetShader("dissolve");
  studio.loop.Frame();
  CHECK(studio.At(0, 1) == wall);
}

TEST_CASE("the sea begins where the land ends") {
  Studio studio;
  auto* shore = NewNode("Shore")->Add<Shore>();
  // The land is given by its corner and its size, so it spans x from -20 to 0. Distances are
  // negative on land and positive at sea: x = -10 is well inside, x = 6 outside.
  shore->SetLand({{{-20, -20}, {20, 60}}});
  CHECK(shore->Distance({-10, 0}) < -5);
  CHECK(shore->Distance({6, 0}) > 4);
  auto* water = NewNode("Sea")->Add<MeshRenderer>();
  water->SetMesh(&Mesh::Plane());
  water->node->SetLocalScale(100);
  water->OwnMaterial().SetShader("water");
  studio.camera->node->SetPlace({0, 50, 0}, FromDegrees({90, 0, 0}));
  studio.camera->halfHeight = 10;
  studio.loop.Frame();
  // Looking straight down, 20 units fill 80 pixels, so column 4 is x = -9 on land and column 76 is
  // x = 9 at sea.
  Color land = Window::PixelAt({4, 40}), sea = Window::PixelAt({76, 40});
  CHECK(land.r > 0.8f);  // all foam, which nobody sees
  CHECK(sea.b > sea.r + 0.3f);
}

TEST_CASE("things stand in the shadow of others while the sun is on") {
  Studio studio;
  Quality quality = Quality::Low();
  quality.shadowSize = 256;
  SetQuality(quality);
  auto solid = [&](Vec3 at, float size) {
    auto* renderer = NewNode("Solid")->Add<MeshRenderer>();
    renderer->node->SetPosition(at);
    renderer->node->SetLocalScale(size);
    renderer->SetMesh(MeshData(ShapeMesh(Shape::Box, Detail::Low)));
    return renderer;
  };
  // The floor's top lies at height 0. The roof covers x from 2 to 4, so from above it doesn't hide
  // the middle, but light falling along (-1, -1, 0) carries its shadow exactly there.
  MeshRenderer *floor = solid({0, -10, 0}, 20), *roof = solid({3, 3, 0}, 2);
  auto* sun = NewNode("Sun")->Add<DirectionalLight>();
  sun->node->SetForward({-1, -1, 0});  // the shadow falls beside the roof
  studio.camera->node->SetPlace({0, 20, 0}, FromDegrees({90, 0, 0}));
  auto bright = [&] {
    studio.loop.Frame();
    return Window::PixelAt({40, 40}).g;
  };
  float inShadow = bright();
  roof->SetCastsShadow(false);
  float inSun = bright();
  CHECK(inSun > inShadow + 0.1f);
  roof->SetCastsShadow(true);
  // The roof casts again, so only the floor's refusal to receive can keep the middle bright.
  floor->SetReceivesShadow(false);
  CHECK(bright() == doctest::Approx(inSun));
  sun->node->SetActive(false);
  // A shadow takes away the sun's light and nothing else, so switching the sun off must give
  // nearly the same brightness.
  CHECK(bright() == doctest::Approx(inShadow).epsilon(0.05));
}
