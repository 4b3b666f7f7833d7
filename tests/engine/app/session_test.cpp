/*
 * Plays written sessions against a tiny game and checks that taps, waits and drags arrive as
 * touches. ButtonGame writes the steps to a file and hands PlaySession its own RunFrame; the sight
 * source tells the session what is on the screen by reading the current game through now. So one
 * game at a time may exist, and without one the source adds nothing.
 */
#include "engine/app/session.h"

#include <doctest/doctest.h>

#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/input/sight.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/reflection/static.h"

using namespace Engine;

/// A game of one button, which a finger has to press and release, and a text that comes two seconds later.
struct ButtonGame {
  inline static ButtonGame* now = nullptr;
  Vec2 button{300, 500};
  double pressedAt = -1;
  float dragged = 0;
  int frames = 0;

  ButtonGame() {
    AnyStatic::ResetAll();
    Time::SetFixedFrame(1 / 60.0f);
    if (!Window::IsOpen()) REQUIRE(Window::Open({"", {108, 192}, true}));
    now = this;
  }
  ~ButtonGame() { now = nullptr; }

  bool RunFrame() {
    Engine::RunFrame();
    for (const Touch& touch : Touches()) {
      // Despite its name this is the time of release, and it counts only at the button's exact
      // place and before anything has been dragged.
      if (touch.phase == TouchPhase::End && touch.position == button && dragged == 0) pressedAt = Time::Unscaled();
      dragged += touch.delta.x;
    }
    // Ends a session that would run on: at 60 frames a second, "pass 1000" would need 60,000
    // frames, and false at the 1000th makes it fail.
    return ++frames < 1000;
  }
  bool Play(const std::string& steps) {
    std::string file = "build/test/session_test.txt";
    Files::Write(file, steps);
    return PlaySession(file, [this] { return RunFrame(); });
  }
};

static const SightSource buttonGame(5, [](std::vector<Sight>& sights) {
  if (!ButtonGame::now) return;
  sights.push_back({nullptr, "Start", ButtonGame::now->button, true});
  sights.push_back({nullptr, "Hidden", {0, 0}, false});
  double pressedAt = ButtonGame::now->pressedAt;
  // Appears only after a release, so "wait Wave 1 3" succeeds after a tap and "wait Wave 1 1"
  // without one runs out.
  if (pressedAt >= 0 && Time::Unscaled() > pressedAt + 2) sights.push_back({nullptr, "Wave 1", {0, 0}, true});
});

TEST_CASE("a session plays as a hand would") {
  ButtonGame game;
  CHECK(game.Play("# the first battle\n\nsee Start\nnot Wave 1\ntap Start\nwait Wave 1 3\nsee Wave...\n"));
  CHECK(game.pressedAt >= 0);
  double now = Time::Unscaled();
  CHECK(game.Play("hold Start 1"));
  // now was read before the hold, so a release at least one second later proves that the finger
  // stayed down.
  CHECK(game.pressedAt >= now + 1);
  CHECK(game.Play("drag Start 100 0\nback\npass 1\nshot build/test/session.png"));
  // In this window, 108 wide, the 100 written in the step arrives as 10 in the touches' own units.
  CHECK(game.dragged == doctest::Approx(10));
  CHECK(Files::Exists("build/test/session.png"));
}

TEST_CASE("a session ends at the first step that fails") {
  for (const char* steps : {"tap Stop", "tap Hidden", "tap Start #2", "drag Start to Hidden", "wait Wave 1 1",
                            "see Stop", "not Start", "gone Start 1", "pass 1000"}) {
    CAPTURE(steps);
    ButtonGame game;
    // The added tap would set pressedAt, so a negative value proves that nothing after the failed
    // step was played.
    CHECK_FALSE(game.Play(std::string(steps) + "\ntap Start"));
    CHECK(game.pressedAt < 0);
  }
}

TEST_CASE("a session with a mistake in it is not played at all") {
  for (const char* steps : {"press Start", "wait Start", "pass", "pass two", "tap", "back again", "drag Start 1"}) {
    CAPTURE(steps);
    ButtonGame game;
    // The good first step would run frames, so a count of 0 shows that the whole text is checked
    // before any of it plays.
    CHECK_FALSE(game.Play("pass 1\n" + std::string(steps)));
    CHECK(game.frames == 0);
  }
  ButtonGame game;
  CHECK_FALSE(PlaySession("no/such/file.txt", [] { return true; }));
}
