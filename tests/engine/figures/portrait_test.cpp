/*
 * Checks that a portrait is taken lazily: its texture stays a single pixel while there is no
 * window, and the picture appears only after a renderer has drawn with it. The result is judged by
 * pixels read back from the window.
 */
#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/textures/texture.h"
#include "engine/graphics/window.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

TEST_CASE("a portrait shows the head of its figure, and nothing around it") {
  TestLoop loop;
  CHECK(AssetExists<Sprite>("heroes/arthur"));
  CHECK(!AssetExists<Sprite>("heroes/nobody"));
  Ref<Sprite> portrait = &GetAsset<Sprite>("heroes/arthur");
  loop.Frame();  // without a window it waits
  CHECK(portrait->texture->Size() == Int2(1));

  Window::Open({"", {80, 80}, true});
  auto* camera = NewNode("Camera")->Add<Camera>();
  camera->node->SetPosition({0, 0, -10});
  camera->isFlat = true, camera->halfHeight = 0.5f, camera->background = Color::Hex(0x0000ff);
  auto* frame = NewNode("Frame")->Add<MeshRenderer>();
  frame->SetMesh(&Mesh::Quad());
  frame->OwnMaterial().SetShader("picture");
  frame->OwnMaterial().SetTexture("_MainTex", portrait->texture.Get());
  loop.Frame();  // it is taken once somebody wants to see it
  loop.Frame();
  // The first pixel lies near the middle of the 80 by 80 window, on the face. The second lies in a
  // corner, where the blue background must stay exactly as it was cleared.
  const Color face = Window::PixelAt({40, 50}), corner = Window::PixelAt({1, 1});
  CHECK(face.r > 0.6f);
  CHECK(face.r > face.b);
  CHECK(corner == Color::Hex(0x0000ff));
  CHECK(!FindNode("Portrait"));
  Window::Close();
}
