/*
 * Plays the touches and keys of a player and offers them as script steps. A step turns the name of
 * a thing into a pixel through PlaceOf, or scales its numbers to the window, and hands the result
 * to Tap, Hold, Swipe, Pinch or Steer. These press, let frames run so that the game sees each
 * change, and lift again. Fingers are shared state, so a gesture has to lift what it pressed
 * before the next one begins.
 */
#include "tests/drivers/hand.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/keys.h"
#include "engine/input/sight.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/physics/collider.h"
#include "engine/ui/controls/joystick.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/hits.h"
#include "engine/ui/pointer.h"
#include "tests/drivers/testbed.h"

using namespace Engine;

namespace Hand {

constexpr int tapFrames = 3;            // that a finger stays down
constexpr int swipeFrames = 15;         // from one place to another
// Swipe returns only when no list runs faster than this.
constexpr float slowEnoughToTap = 400;  // units a second, of a list
// Scripts give distances for this width, and steps scale them: on a window 540 wide, 100 becomes
// 50 pixels.
constexpr float designWidth = 1080;
constexpr float widestPinch = 0.8f;  // of the screen

/// An object of the world is touched in the middle of one of its colliders.
static std::optional<Vec2> FindInWorld(std::string_view name, int number) {
  // Gives the place of the object with that name that comes as number `number` among those a
  // finger meets. The count follows the order in which colliders are found, not the place on the
  // screen.
  Camera* camera = MainCamera();
  Set<Node*> found;
  for (Collider* collider : FindAll<Collider>()) {
    // The name may belong to a parent of the collider, so the nearest one upwards that bears it
    // counts.
    Node* named = collider->node;
    while (named && named->name != name) named = named->Parent();
    if (!camera || !named || found.Contains(named)) continue;
    Vec2 pixel = camera->ToScreen(collider->WorldBounds().Center());
    Node* met = MetAt(pixel);
    // An object enters `found` only when the touch would meet it or a child of it. So a covered
    // collider doesn't rule out another one of the same object, and an object with several
    // colliders counts once.
    if (met && met->IsChildOf(*named) && found.Add(named) && int(found.Size()) == number) return pixel;
  }
  return {};
}

// Looks in the user interface first and in the world after that. The two messages at the end tell
// a covered text from a thing that isn't there.
Vec2 PlaceOf(const std::string& thing) {
  std::string name = thing;
  int number = 1;
  size_t mark = name.rfind(" #");
  // "Buy #2" has its mark at 3, so the number is read from 5 on and the name is cut to "Buy".
  // Without a digit at the end the whole text is the name. The cast is needed because isdigit
  // doesn't accept negative values.
  if (mark != std::string::npos && std::isdigit(static_cast<unsigned char>(name.back()))) {
    number = std::atoi(name.c_str() + mark + 2);
    name.resize(mark);
  }
  if (auto sight = FindToTouch(name, number)) return sight->place;
  if (auto place = FindInWorld(name, number)) return *place;
  throw Problem(IsTextOnScreen(name) ? "a finger can't reach it" : "there is no such thing on the screen");
}

// The frames let the game take in the lifted finger before the next step acts.
static void Lift(Testbed& game) {
  Fingers::Lift(0);
  game.RunFrames(2);
}

// Waits for as long as something has only just come to that place, which TapAtOnce doesn't.
void Tap(Testbed& game, Vec2 place) {
  while (HasJustCome(place)) game.RunFrames(1);
  TapAtOnce(game, place);
}

void TapAtOnce(Testbed& game, Vec2 place) {
  Fingers::Press(0, place);
  game.RunFrames(tapFrames);
  Lift(game);
}

void Hold(Testbed& game, Vec2 place, double seconds) {
  Fingers::Press(0, place);
  game.RunFor(seconds);
  Lift(game);
}

void Swipe(Testbed& game, Vec2 from, Vec2 to) {
  Fingers::Press(0, from);
  // Makes 16 moves, from 0/15 to 15/15: the first leaves the finger where it was pressed, the last
  // puts it exactly on `to`.
  for (int frame = 0; frame <= swipeFrames; ++frame) {
    game.RunFrames();
    Fingers::Move(0, from + (to - from) * (float(frame) / swipeFrames));
  }
  game.RunFrames(tapFrames);  // rests before it lifts, so that little is flung
  Lift(game);
  // A place looked up while a list still rushes along would be wrong by the time of the tap.
  auto runs = [](const ScrollView* view) { return glm::length(view->Speed()) > slowEnoughToTap; };
  while (std::ranges::any_of(FindAll<ScrollView>(), runs)) game.RunFrames(1);
}

void Pinch(Testbed& game, Vec2 center, float factor) {
  // Half the distance between the fingers at their widest: 400 on a window 1000 wide. Factor 2
  // goes from 200 to 400 and factor 0.5 from 400 to 200, so neither way exceeds that width.
  const Vec2 widest(float(Window::Size().x) * widestPinch / 2, 0);
  const Vec2 from = widest / std::max(factor, 1.0f), to = from * factor;
  Fingers::Press(0, center - from);
  Fingers::Press(1, center + from);
  for (int frame = 0; frame <= swipeFrames; ++frame) {
    game.RunFrames();
    const Vec2 apart = from + (to - from) * (float(frame) / swipeFrames);
    Fingers::Move(0, center - apart);
    Fingers::Move(1, center + apart);
  }
  game.RunFrames(tapFrames);
  // Lifted before finger 0, with no frame between, so the game doesn't get a frame with one finger
  // left that would look like a drag.
  Fingers::Lift(1);
  Lift(game);
}

// Something else in front of its middle, such as a popup, makes this false, as does a joystick
// that has no pixel there.
bool ReachesJoystick() {
  Joystick* joystick = Find<Joystick>();
  auto middle = joystick ? joystick->PixelFor(Vec2(0)) : std::nullopt;
  Graphic* front = middle ? FrontAt(*middle) : nullptr;
  return front && front->node->IsChildOf(*joystick->node);
}

void Steer(Testbed& game, Vec2 direction, double seconds) {
  Joystick* joystick = Find<Joystick>();
  if (!ReachesJoystick()) throw Problem(joystick ? "a finger can't reach the joystick" : "there is no joystick");
  // The check above has made sure of the joystick and of its middle.
  const Vec2 middle = *joystick->PixelFor(Vec2(0)), aim = *joystick->PixelFor(direction);
  Fingers::Press(0, middle);
  // The press has to be seen in the middle first, so that the move after it counts as a push of
  // the stick.
  game.RunFrames();
  Fingers::Move(0, aim);
  game.RunFor(seconds);
  Lift(game);
}

// Touches and keys end first, so none is still down on the return. Focus goes before the pause and
// comes back after it, and no frame runs until all four calls are made.
void LeaveAndReturn(Testbed& game) {
  Fingers::CancelAll();
  Keyboard::ReleaseAll();
  TellFocus(false);
  TellPause(true);
  TellPause(false);
  TellFocus(true);
  game.RunFrames();
}

static const StepForm tapStep("tap THING", "the frontmost one that a finger can reach; `tap Buy #2` takes the second",
                              [](Testbed& game, const Step& step) { Tap(game, PlaceOf(step.texts[0])); });

static const StepForm holdStep("hold THING SECONDS", "keeps a finger on it", [](Testbed& game, const Step& step) {
  Hold(game, PlaceOf(step.texts[0]), step.numbers[0]);
});

// Both places are looked up before the finger goes down, so the second thing has to be within
// reach at the start.
static void DragToThing(Testbed& game, const Step& step) {
  Swipe(game, PlaceOf(step.texts[0]), PlaceOf(step.texts[1]));
}
static const StepForm typeStep("type TEXT", "into the field that was tapped last", [](Testbed& game, const Step& step) {
  Keyboard::Type(step.texts[0]);
  game.RunFrames();
});

// The name must match that of the enum value exactly, capitals included.
static Key KeyNamed(const std::string& name) {
  for (const auto& [known, key] : TypeOf<Key>().names)
    if (known == name) return Key(key);
  throw Problem("there is no such key");
}
void PressKey(Testbed& game, Key key) {
  Keyboard::Press(key);
  // Without a frame here the key would be down and up again before the game looked.
  game.RunFrames();
  Keyboard::Release(key);
  game.RunFrames();
}
static const StepForm keyStep("key KEY", "presses it once: key Tab, key Digit3",
                              [](Testbed& game, const Step& step) { PressKey(game, KeyNamed(step.texts[0])); });

static const StepForm dragToStep("drag THING to THING", "and lets go there", DragToThing);

// Needs only the start to be a thing; the end may be any place. Up is positive, as places count
// from the bottom.
static void DragBy(Testbed& game, const Step& step) {
  const Vec2 from = PlaceOf(step.texts[0]);
  Swipe(game, from, from + Vec2(step.numbers[0], step.numbers[1]) * (Window::Size().x / designWidth));
}
static const StepForm dragByStep("drag THING X Y", "right and up, on a screen that counts as 1080 wide", DragBy);

static Vec2 MiddleOfScreen() { return Vec2(Window::Size()) / 2.0f; }

static void PanBy(Testbed& game, const Step& step) {
  const Vec2 way = Vec2(step.numbers[0], step.numbers[1]) * (Window::Size().x / designWidth);
  // Half the way lies on either side of the middle: on a window 1080 wide, "pan 200 0" goes from
  // 440 to 640.
  Swipe(game, MiddleOfScreen() - way / 2.0f, MiddleOfScreen() + way / 2.0f);
}
static const StepForm panStep("pan X Y", "drags across the middle of the screen, whatever lies there", PanBy);

// The four numbers are two places, not a place and a distance.
static void SwipeAcross(Testbed& game, const Step& step) {
  const float unit = Window::Size().x / designWidth;
  Swipe(game, Vec2(step.numbers[0], step.numbers[1]) * unit, Vec2(step.numbers[2], step.numbers[3]) * unit);
}
static const StepForm swipeStep("swipe X Y to X Y", "from the bottom left of a screen that counts as 1080 wide",
                                SwipeAcross);

static const StepForm pinchStep("pinch N", "two fingers in the middle end N times as far apart: above 1 zooms in",
                                [](Testbed& game, const Step& step) {
                                  Pinch(game, MiddleOfScreen(), step.numbers[0]);
                                });

static void SteerFor(Testbed& game, const Step& step) {
  Steer(game, Vec2(step.numbers[0], step.numbers[1]), step.numbers[2]);
}
static const StepForm steerStep("steer X Y SECONDS", "the joystick right and up, each from -1 to 1", SteerFor);

static void TakeScreen(Testbed& game, const Step& step) {
  const std::vector<std::string> sizes = WordsOf(step.texts[0]);
  Int2 size{0};
  // With three sizes, seed 1 takes the second and seed 3 the first again; no seed counts as 1.
  // Both numbers have to be read, or the text is refused.
  if (std::sscanf(sizes[size_t(game.options.seed.value_or(1)) % sizes.size()].c_str(), "%dx%d", &size.x, &size.y) != 2)
    throw Problem("write sizes as 135x240");
  Window::Resize(size);
}
static const StepForm screenStep("screen SIZES", "each seed takes the next of them: screen 135x240 180x240",
                                 TakeScreen);

static const StepForm backStep("back", "the app goes to the background and comes back",
                               [](Testbed& game, const Step&) { LeaveAndReturn(game); });

}  // namespace Hand
