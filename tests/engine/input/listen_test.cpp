/*
 * Plays mouse, finger and window events through SDL's own queue and checks the touches and
 * component callbacks that come of them. A test reports events, calls Next and then looks: Next
 * lets ListenToDevice empty the queue before the frame runs, so what was reported counts in that
 * very frame. The window is 200 x 400, on which the expected positions rest.
 */
#include "engine/input/listen.h"

#include <SDL2/SDL.h>

#include "engine/graphics/window.h"
#include "engine/input/keys.h"
#include "engine/input/touch.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

/// A window of 200 x 400, and a device that we play.
struct PlayedDevice : TestLoop {
  PlayedDevice() {
    REQUIRE(Window::Open({"", {200, 400}, true}));
    ListenToDevice();  // which tells that a window has opened
  }
  // Runs before the destructor of TestLoop, so the window closes while the loop still exists.
  ~PlayedDevice() override { Window::Close(); }

  void Report(SDL_Event event) { SDL_PushEvent(&event); }
  // SDL keeps motion and button events in different members of one union, so the type decides
  // which member is filled.
  void Mouse(uint32_t type, int x, int y) {
    SDL_Event event{.type = type};
    if (type == SDL_MOUSEMOTION)
      event.motion.x = x, event.motion.y = y;
    else
      event.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = x, .y = y};
    Report(event);
  }
  // SDL gives finger places as fractions of the window, from the top left: (0.5, 0.25) is (100,
  // 100) from the top and so (100, 300) from the bottom.
  void Finger(uint32_t type, SDL_FingerID finger, float x, float y) {
    Report({.tfinger = {.type = type, .fingerId = finger, .x = x, .y = y}});
  }
  void Happens(uint8_t what) { Report({.window = {.type = SDL_WINDOWEVENT, .event = what}}); }
  void Next() {
    ListenToDevice();
    Frame();
  }
};

TEST_CASE("mouse and fingers become touches, counted from the bottom left") {
  PlayedDevice device;
  device.Next();
  device.Mouse(SDL_MOUSEBUTTONDOWN, 50, 100);
  device.Next();
  REQUIRE(FindTouch(0));
  // SDL counts y from the top: 400 - 100 = 300.
  CHECK(FindTouch(0)->position == Vec2(50, 300));
  device.Mouse(SDL_MOUSEMOTION, 60, 100);
  device.Next();
  CHECK(FindTouch(0)->delta.x == doctest::Approx(10));
  device.Mouse(SDL_MOUSEBUTTONUP, 60, 100);
  device.Next();
  CHECK(FindTouch(0)->phase == TouchPhase::End);

  device.Finger(SDL_FINGERDOWN, 7001, 0.5f, 0.25f);
  device.Finger(SDL_FINGERDOWN, 7002, 0.25f, 0.5f);
  device.Next();
  REQUIRE(Touches().size() == 2);
  CHECK(Touches()[0].id == 0);
  CHECK(Touches()[0].position == Vec2(100, 300));
  CHECK(Touches()[1].id == 1);
  device.Finger(SDL_FINGERUP, 7001, 0.5f, 0.25f);
  device.Next();
  device.Finger(SDL_FINGERDOWN, 7003, 0.5f, 0.25f);
  device.Next();
  // Finger 7001 had id 0 and was lifted, while 7002 still holds id 1. So 7003 gets the lowest free
  // id, though it stands last in the list.
  CHECK(Touches().back().id == 0);  // free again
}

class PauseListener : public Component {
public:
  void OnPause(bool paused) override { heard += paused ? "pause " : "resume "; }
  void OnFocus(bool focused) override { heard += focused ? "focus " : "blur "; }
  std::string heard;
  FIELDS(PauseListener)
};

TEST_CASE("a minimised window is a pause that takes all touches away") {
  PlayedDevice device;
  auto* listener = NewNode("listener")->Add<PauseListener>();
  device.Mouse(SDL_MOUSEBUTTONDOWN, 50, 100);
  device.Next();
  // All four events wait in the queue for a single Next. Each must still be told, in order,
  // although the window ends up as it began.
  device.Happens(SDL_WINDOWEVENT_FOCUS_LOST);
  device.Happens(SDL_WINDOWEVENT_MINIMIZED);
  device.Happens(SDL_WINDOWEVENT_RESTORED);
  device.Happens(SDL_WINDOWEVENT_FOCUS_GAINED);
  device.Next();
  CHECK(listener->heard == "blur pause resume focus ");
  // The button was never released, so the touch is cancelled rather than ended, and does not pass
  // for a click.
  CHECK(FindTouch(0)->phase == TouchPhase::Cancel);

  device.Report({.type = SDL_QUIT});
  device.Next();
  CHECK(IsQuitting());
}
