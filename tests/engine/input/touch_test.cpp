/*
 * Feeds fingers, wheel and keys by hand and checks what each frame shows of them. Input is queued
 * by calls such as Press and Lift and becomes visible only with the next BeginFrame, which may
 * spread it over several frames. All of this state is global, so each test begins with
 * AnyStatic::ResetAll.
 */
#include "engine/input/touch.h"
#include "engine/base/developer_run.h"

#include <doctest/doctest.h>

#include "engine/input/keys.h"
#include "engine/reflection/static.h"

using namespace Engine;

// Begins a frame before each look and stops at the first one without the touch, so the result has
// one phase for each frame that the touch lasted.
static std::vector<TouchPhase> PhasesUntilGone(int id) {
  std::vector<TouchPhase> phases;
  for (Fingers::BeginFrame(); const Touch* touch = FindTouch(id); Fingers::BeginFrame()) phases.push_back(touch->phase);
  return phases;
}

TEST_CASE("a touch shows its begin, its moves and its release, each in a frame of its own") {
  AnyStatic::ResetAll();
  Fingers::Press(0, {10, 20});
  Fingers::Move(0, {15, 20});  // within the same frame
  Fingers::BeginFrame();
  REQUIRE(Touches().size() == 1);
  CHECK(Touches()[0].phase == TouchPhase::Begin);
  // The begin is shown where the finger was pressed. The move to 15 waits for the next frame,
  // which then reports 15 - 10 = 5.
  CHECK(Touches()[0].position == Vec2(10, 20));
  CHECK(Touches()[0].delta == Vec2(0, 0));

  Fingers::BeginFrame();
  CHECK(Touches()[0].phase == TouchPhase::Move);
  CHECK(Touches()[0].delta == Vec2(5, 0));
  Fingers::BeginFrame();
  CHECK(Touches()[0].phase == TouchPhase::Rest);

  Fingers::Move(0, {15, 30});
  Fingers::Lift(0);
  Fingers::BeginFrame();
  REQUIRE(Touches().size() == 1);
  // A move and a lift within one frame share a single End, which already has the last position.
  CHECK(Touches()[0].phase == TouchPhase::End);
  CHECK(Touches()[0].position == Vec2(15, 30));
  Fingers::BeginFrame();
  CHECK(Touches().empty());
}

TEST_CASE("two taps within one frame are both seen") {
  AnyStatic::ResetAll();
  for (Vec2 place : {Vec2(1, 1), Vec2(2, 2)}) {
    Fingers::Press(0, place);
    Fingers::Lift(0);
  }
  using enum TouchPhase;
  CHECK(PhasesUntilGone(0) == std::vector{Begin, End, Begin, End});
}

TEST_CASE("the wheel is a pinch that clicks nothing") {
  AnyStatic::ResetAll();
  // One step of the wheel becomes two touches that part over several frames. They must vanish
  // without a phase of End, since that would count as a click.
  Fingers::Pinch({500, 500}, 1);
  float apart = 0;
  int frames = 0;
  for (Fingers::BeginFrame(); !Touches().empty(); Fingers::BeginFrame(), ++frames) {
    REQUIRE(Touches().size() == 2);
    CHECK(Touches()[0].phase == Touches()[1].phase);
    CHECK(Touches()[0].phase != TouchPhase::End);
    if (frames == 0) CHECK(Touches()[0].phase == TouchPhase::Begin);
    // Adds up how much the distance between the two touches grows in each frame. The whole step
    // has to come to 80.
    apart += Touches()[1].delta.x - Touches()[0].delta.x;
  }
  CHECK(frames > 5);
  CHECK(apart == doctest::Approx(80));
}

TEST_CASE("shortcuts answer only developers") {
  AnyStatic::ResetAll();
  for (bool developer : {false, true}) {
    SetDeveloperRun(developer);
    Keyboard::Press(Key::E);
    Keyboard::Release(Key::E);
    // Press and release both happened before this frame, yet the key is shown as down here and as
    // released only in the next frame, so that a short tap is not missed.
    Keyboard::BeginFrame();
    CHECK(WasKeyPressed(Key::E) == developer);
    CHECK(IsKeyDown(Key::E) == developer);
    Keyboard::BeginFrame();
    CHECK(WasKeyReleased(Key::E) == developer);
    CHECK_FALSE(IsKeyDown(Key::E));
  }
}

TEST_CASE("what is typed goes to the text field, not to shortcuts") {
  AnyStatic::ResetAll();
  SetDeveloperRun(true);
  Typing::Begin();
  Keyboard::Press(Key::A);
  Keyboard::Type("a");
  Keyboard::BeginFrame();
  CHECK_FALSE(WasKeyPressed(Key::A));
  // The key and its text are two strokes, in the order in which they came.
  REQUIRE(Typing::Strokes().size() == 2);
  CHECK(Typing::Strokes()[1].text == "a");
}
