/*
 * Takes the events of the device from SDL and passes them on as fingers, keys, typed text, pauses
 * and changes of focus. ListenToDevice first brings the text input in line with Typing, then
 * empties the queue through Hear, which picks the handler by the type of event. Touches and the
 * mouse both end up in Fingers, in pixels of the picture from the bottom left. While the app is
 * paused, ListenToDevice doesn't return but sleeps until an event ends the pause or the game
 * quits.
 */
#include "engine/input/listen.h"

#include <SDL2/SDL.h>

#include "engine/audio/speakers.h"
#include "engine/graphics/window.h"
#include "engine/input/keys.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"

namespace Engine {

// ---- fingers

static Vec2 OnPicture(float x, float y) {  // of 0 to 1, from the top left
  // On a picture of 540 x 960, (0.5, 0.25) becomes (270, 720).
  return Vec2(x, 1 - y) * Vec2(Window::Size());
}

// The mouse is told in units of the window, which may differ from the picture's pixels, so its
// place is first made a share of the window.
static Vec2 OfMouse(int x, int y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(Window::Handle(), &width, &height);
  return OnPicture(float(x) / width, float(y) / height);
}

/// A device gives its fingers any number; ours are small, and the first is 0.
static std::array<std::optional<SDL_FingerID>, 10> fingers;

static void HearFinger(const SDL_TouchFingerEvent& event) {
  auto place = std::find(fingers.begin(), fingers.end(), event.fingerId);
  // A new finger takes the first free place, and the index of that place is its number until it
  // lifts. With all ten taken it is ignored, and so are its later events, since its id is never
  // stored.
  if (event.type == SDL_FINGERDOWN) place = std::find(fingers.begin(), fingers.end(), std::nullopt);
  if (place == fingers.end()) return;
  int id = int(place - fingers.begin());
  Vec2 position = OnPicture(event.x, event.y);
  if (event.type == SDL_FINGERDOWN) {
    *place = event.fingerId;
    Fingers::Press(id, position);
    return;
  }
  // A finger that lifts is first moved to where it left, so that it doesn't end at the place of
  // its last motion.
  Fingers::Move(id, position);
  if (event.type == SDL_FINGERMOTION) return;
  Fingers::Lift(id);
  place->reset();
}

// The left button acts as finger 0, the same number that the first touch gets.
static void HearMouse(const SDL_MouseButtonEvent& event) {
  if (event.button != SDL_BUTTON_LEFT) return;
  if (event.type == SDL_MOUSEBUTTONDOWN) return Fingers::Press(0, OfMouse(event.x, event.y));
  Fingers::Move(0, OfMouse(event.x, event.y));
  Fingers::Lift(0);
}

static void HearWheel(const SDL_MouseWheelEvent& event) {
  if (event.y != 0) Fingers::TurnWheel(OfMouse(event.mouseX, event.mouseY), event.preciseY);
}

// ---- keys

static Key KeyOf(SDL_Keycode code) {
  // Letters, digits and function keys are computed, which relies on Key listing each of these
  // groups without gaps and in SDL's order: SDLK_c is 2 after SDLK_a and gives Key::C.
  if (code >= SDLK_a && code <= SDLK_z) return Key(int(Key::A) + code - SDLK_a);
  if (code >= SDLK_0 && code <= SDLK_9) return Key(int(Key::Digit0) + code - SDLK_0);
  if (code >= SDLK_F1 && code <= SDLK_F12) return Key(int(Key::F1) + code - SDLK_F1);
  // Left and right twins share one key, so letting go of either counts as letting go of both. The
  // back button of a phone acts as Escape.
  static const std::unordered_map<SDL_Keycode, Key> others = {{SDLK_LEFT, Key::Left},
                                                              {SDLK_RIGHT, Key::Right},
                                                              {SDLK_UP, Key::Up},
                                                              {SDLK_DOWN, Key::Down},
                                                              {SDLK_SPACE, Key::Space},
                                                              {SDLK_TAB, Key::Tab},
                                                              {SDLK_RETURN, Key::Return},
                                                              {SDLK_KP_ENTER, Key::Return},
                                                              {SDLK_ESCAPE, Key::Escape},
                                                              {SDLK_AC_BACK, Key::Escape},
                                                              {SDLK_BACKSPACE, Key::Backspace},
                                                              {SDLK_DELETE, Key::Delete},
                                                              {SDLK_HOME, Key::Home},
                                                              {SDLK_END, Key::End},
                                                              {SDLK_PAGEUP, Key::PageUp},
                                                              {SDLK_PAGEDOWN, Key::PageDown},
                                                              {SDLK_LSHIFT, Key::Shift},
                                                              {SDLK_RSHIFT, Key::Shift},
                                                              {SDLK_LCTRL, Key::Control},
                                                              {SDLK_RCTRL, Key::Control},
                                                              {SDLK_LALT, Key::Alt},
                                                              {SDLK_RALT, Key::Alt},
                                                              {SDLK_PLUS, Key::Plus},
                                                              {SDLK_MINUS, Key::Minus},
                                                              {SDLK_COMMA, Key::Comma},
                                                              {SDLK_PERIOD, Key::Period},
                                                              {SDLK_SLASH, Key::Slash},
                                                              {SDLK_BACKQUOTE, Key::BackQuote}};
  auto key = others.find(code);
  return key == others.end() ? Key::None : key->second;
}

static void HearKey(const SDL_KeyboardEvent& event) {
  Key key = KeyOf(event.keysym.sym);
  // Keys without a counterpart end here, so that None is never pressed; the text they write still
  // comes as a separate event.
  if (key == Key::None) return;
  event.type == SDL_KEYDOWN ? Keyboard::Press(key) : Keyboard::Release(key);
}

static void ShowKeyboard() {
  // Runs each time the device is listened to, but calls SDL only when the wish and the actual
  // state differ.
  if (Typing::IsOn() == bool(SDL_IsTextInputActive())) return;
  Typing::IsOn() ? SDL_StartTextInput() : SDL_StopTextInput();
}

// ---- the app

static bool isPaused = false;

static void SetPaused(bool paused) {
  // Being minimised and going to the background may both be told for one pause; the second finds
  // nothing changed and does nothing.
  if (paused == std::exchange(isPaused, paused)) return;
  // Lifts and releases may go unheard while the app is away, so whatever is held ends now instead
  // of staying down afterwards.
  Fingers::CancelAll();
  Keyboard::ReleaseAll();
  TellPause(paused);
  Speakers::Hush(paused);
}

static void HearWindow(const SDL_WindowEvent& event) {
  if (event.event == SDL_WINDOWEVENT_MINIMIZED) SetPaused(true);
  if (event.event == SDL_WINDOWEVENT_RESTORED) SetPaused(false);
  // Losing the focus alone doesn't pause: the window may still be in sight.
  if (event.event == SDL_WINDOWEVENT_FOCUS_LOST) TellFocus(false);
  if (event.event == SDL_WINDOWEVENT_FOCUS_GAINED) TellFocus(true);
}

static void Hear(const SDL_Event& event) {
  switch (event.type) {
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return HearFinger(event.tfinger);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return HearMouse(event.button);
    case SDL_MOUSEMOTION:
      // Sent whether or not the button is down, so finger 0 also moves while the mouse merely
      // hovers.
      return Fingers::Move(0, OfMouse(event.motion.x, event.motion.y));
    case SDL_MOUSEWHEEL:
      return HearWheel(event.wheel);
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return HearKey(event.key);
    case SDL_TEXTINPUT:
      // Type makes its own string of it, as this text lives only as long as the event.
      return Keyboard::Type(event.text.text);
    case SDL_WINDOWEVENT:
      return HearWindow(event.window);
    case SDL_APP_DIDENTERBACKGROUND:
      return SetPaused(true);
    case SDL_APP_DIDENTERFOREGROUND:
      return SetPaused(false);
    case SDL_QUIT:
      return Quit();
  }
}

void ListenToDevice() {
  ShowKeyboard();
  // Polling takes what is already there. When that runs out during a pause, the wait blocks
  // without using the processor; asking IsQuitting before it lets a paused game end instead of
  // waiting for one more event.
  SDL_Event event;
  while (SDL_PollEvent(&event) || (isPaused && !IsQuitting() && SDL_WaitEvent(&event))) Hear(event);
}

}  // namespace Engine
