/*
 * Plays small sessions against scenes built for the purpose and checks what the steps did to them.
 * The scenes keep their results in static fields, since the scene itself is gone once RunTestbed
 * returns, and these have to be reset before each run. Later cases drive a Testbed directly to
 * check pictures and taps in the world.
 */
#include "tests/drivers/session.h"

#include <doctest/doctest.h>

#include "engine/files/files.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/textures/texture.h"
#include "engine/graphics/window.h"
#include "engine/input/sight.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/physics/collider.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/pointer.h"
#include "tests/drivers/testbed.h"

using namespace Engine;

/// A game of one button, which a finger has to press and release, and a text that comes two seconds later.
class ButtonGame : public Component {
public:
  void OnFrame() override {
    for (const Touch& touch : Touches()) {
      // Counts as a press only if the finger lifts on the button and hasn't moved sideways before.
      // The time is that of the release, not of the first touch.
      if (touch.phase == TouchPhase::End && touch.position == button && dragged == 0) pressedAt = Time::Unscaled();
      dragged += touch.delta.x;
    }
    // Ends a session that would go on too long. That is why "pass 1000" is among the failing steps
    // below: the game quits under it.
    if (++frames == 1000) Quit();
  }
  static void Define() {
    pressedAt = -1, dragged = 0, frames = 0;
    DefineScene("button", [](Node& root) { NewNode("game", &root)->Add<ButtonGame>(); });
  }

  static inline const Vec2 button{300, 500};
  static inline double pressedAt;
  static inline float dragged;
  static inline int frames;
  FIELDS(ButtonGame)
};

// Stands in for drawn text, as the scene has nothing to see. "Hidden" is listed but can't be seen,
// and "Wave 1" appears two seconds after the press.
static const SightSource buttonGame(5, [](std::vector<Sight>& sights) {
  if (!Find<ButtonGame>()) return;
  sights.push_back({nullptr, "Start", ButtonGame::button, true});
  sights.push_back({nullptr, "Hidden", {0, 0}, false});
  const double pressedAt = ButtonGame::pressedAt;
  if (pressedAt >= 0 && Time::Unscaled() > pressedAt + 2) sights.push_back({nullptr, "Wave 1", {0, 0}, true});
});

static bool PlayButtonGame(const std::string& steps) {
  const std::string file = Files::Persistent() + "/session_test.txt";
  Files::Write(file, "--scene button --size 108x192\n" + steps);
  // Define resets this too, but it never runs for a session that is refused, and the count of the
  // run before would remain.
  ButtonGame::frames = 0;
  return RunTestbed({"--offscreen", "--fast", "--session", file}, ButtonGame::Define) == 0;
}

TEST_CASE("a session plays as a hand would") {
  CHECK(PlayButtonGame("# the first battle\n\nsee Start\nnot Wave 1\ntap Start\nwait Wave 1 3\nsee Wave...\n"));
  CHECK(PlayButtonGame("hold Start 1"));
  // The finger is held for a second, so its release can't come earlier than that.
  CHECK(ButtonGame::pressedAt >= 1);
  const std::string picture = Files::Persistent() + "/session.png";
  CHECK(PlayButtonGame("drag Start 100 0\nback\npass 1\nshot " + picture));
  // The 100 of the step arrive as 10 in the sum of the touches' deltas.
  CHECK(ButtonGame::dragged == doctest::Approx(10));
  CHECK(Files::Exists(picture));
}

TEST_CASE("a session ends at the first step that fails") {
  for (const char* steps : {"tap Stop", "tap Hidden", "tap Start #2", "drag Start to Hidden", "wait Wave 1 1",
                            "see Stop", "not Start", "gone Start 1", "pass 1000"}) {
    CAPTURE(steps);
    // The added tap would set pressedAt if the session went on after the failed step.
    CHECK_FALSE(PlayButtonGame(std::string(steps) + "\ntap Start"));
    CHECK(ButtonGame::pressedAt < 0);
  }
}

TEST_CASE("a session with a mistake in it is not played at all") {
  for (const char* steps :
       {"press Start", "wait Start", "pass", "pass two", "pass 1|", "tap", "back again", "drag Start 1", "--sise 1"}) {
    CAPTURE(steps);
    // The mistake stands in the second step. If steps were checked only when their turn comes, the
    // first would have played and frames would be above 0.
    CHECK_FALSE(PlayButtonGame("pass 1\n" + std::string(steps)));
    CHECK(ButtonGame::frames == 0);
  }
  CHECK(RunTestbed({"--session", "no/such/file.txt"}) == 1);
}

/// Hangs up one more portrait in each frame.
class Gallery : public Component {
public:
  void OnFrame() override {
    if (hung == std::size(heroes)) return;
    auto* frame = NewNode("Frame", node)->Add<MeshRenderer>();
    frame->node->SetPosition({float(hung), 0, 0});
    frame->SetMesh(&Mesh::Quad());
    // Each portrait needs a material of its own, or they would all share one texture.
    frame->OwnMaterial().SetShader("picture");
    frame->OwnMaterial().SetTexture("_MainTex", GetAsset<Sprite>(heroes[hung++]).texture.Get());
  }
  static constexpr const char* heroes[] = {"heroes/arthur", "heroes/lunar", "heroes/ariel"};
  FIELDS(Gallery)

private:
  size_t hung = 0;
};

// The last portrait is hung up in the third frame, so a picture taken early would miss it or its
// texture.
TEST_CASE("a picture lacks no portrait, though hardly a frame before it was drawn") {
  Testbed game("--scene gallery --size 90x30", [] {
    DefineScene("gallery", [](Node& root) {
      NewNode("Gallery", &root)->Add<Gallery>();
      auto* camera = NewNode("Camera", &root)->Add<Camera>();
      camera->node->SetPosition({1, 0, -10});
      // In a window of 90x30, a half height of 0.5 shows 1 unit in height and 3 in width. With the
      // camera at x = 1, portrait i fills the pixels from 30 * i to 30 * i + 30.
      camera->isFlat = true, camera->halfHeight = 0.5f, camera->background = Color::Hex(0x0000ff);
    });
  });
  REQUIRE(game.TakePicture(Files::Persistent() + "/gallery.png"));
  for (int i = 0; i < 3; ++i) {
    CAPTURE(i);
    // The blue background has no red at all, so red in the middle of a third means that a portrait
    // was drawn there.
    CHECK(Window::PixelAt({15 + 30 * i, 19}).r > 0.5f);
  }
}

/// Counts the taps on its object.
class TapCounter : public Component, public Pressable {
public:
  void OnClick(const Pointer&) override { ++taps; }
  static inline int taps = 0;
  FIELDS(TapCounter)
};

static void AddBox(Node& root, const char* name, Vec3 place) {
  Node* box = NewNode(name, &root);
  box->SetPosition(place);
  box->Add<BoxCollider>();
  box->Add<TapCounter>();
}

TEST_CASE("a session taps things in the world where a finger reaches them") {
  TapCounter::taps = 0;
  Testbed game("--scene boxes --size 54x96", [] {
    DefineScene("boxes", [](Node& root) {
      NewNode("eye", &root)->Add<Camera>()->main = true;
      AddBox(root, "Chest", {1, 0, 6});
      AddBox(root, "Barrel", {-1, 0, 6});
      // Twice the barrel's position, so both lie on one line from the eye at the origin.
      AddBox(root, "Hidden", {-2, 0, 12});  // right behind the barrel
    });
  });
  game.Do("tap Chest\ntap Barrel");
  CHECK(TapCounter::taps == 2);
  CHECK_THROWS_AS(game.Do("tap Hidden"), Problem);
  // The failed tap must not have landed on the barrel instead.
  CHECK(TapCounter::taps == 2);
}
