/*
 * Measures a drawn frame of a staged battle: figures are placed by hand and play their clips, with
 * no game logic behind them. OpenBattle has to open the window and build the scene before the
 * first measured frame, and the random generator has no part in it, so the picture is laid out
 * alike in each run.
 */
#include "engine/figures/figure.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "tests/bench/bench.h"

using namespace Engine;

static void Stand(const char* figure, Vec3 at, float degrees, const char* clip) {
  Node* node = NewNode(figure);
  node->SetPosition(at);
  node->SetDegrees({0, degrees, 0});
  auto* shown = node->Add<Figure>();
  shown->SetModel(&GetAsset<FigureModel>(figure));
  shown->Play(clip);
}

/// Two armies on an island, seen as a player sees them.
static void OpenBattle(int units) {
  Window::Open({"", {540, 960}, true});
  SetQuality(Quality::Low());
  Time::SetFixedFrame(1 / 60.0f);
  auto* camera = NewNode("Camera")->Add<Camera>();
  camera->node->SetPosition({0, 44, -43});
  camera->node->LookAt({0, 0, 0.5f});
  auto* ground = NewNode("Ground")->Add<MeshRenderer>();
  ground->node->SetLocalScale(140);
  ground->SetMesh(&Mesh::Plane());
  ground->OwnMaterial().SetShader("ground");
  static constexpr const char* kinds[] = {"heroes/arthur", "heroes/gun_master", "monsters/bone_soldier",
                                          "monsters/kaboone"};
  for (int i = 0; i < units; ++i) {
    bool isFoe = i % 2;
    // Even numbers stand on the near side, odd ones opposite, 15 abreast on each. Integer division
    // starts a new row after 30 units: unit 31 is a foe in the second row, at x -7.7 and z 3.35.
    // With 300 units the last row stands at 14.15.
    float row = 2 + float(i / 30) * 1.35f;
    Stand(kinds[i % 4], {float(i / 2 % 15 - 7) * 1.1f, 0, isFoe ? row : -row}, isFoe ? 180 : 0, "Run");
  }
  for (int i = 0; i < 12; ++i) Stand("props/pine", {i % 2 ? 12 : -12, 0, float(i / 2 - 3) * 4}, float(i) * 70, "Idle");
}

BENCH(draw_540_ms) {
  OpenBattle(300);
  return Bench::MedianMs(100, [] {
    RunFrame();
    Window::PixelAt({0, 0});  // waits until all is drawn
  });
}
