/*
 * Turns touches and the mouse wheel into calls on the Pressable and Draggable components on or
 * around what lies under them. A touch that begins gets a Grip in the shared `hands`, which holds
 * what it presses or drags until it is over. Moving can pass the press to another control or turn
 * it into a drag, and lifting can make it a click. The last click and tap are kept there too, so
 * that later touches can be told apart from quick taps that meet something new.
 */
#include "engine/ui/pointer.h"

#include "engine/base/log.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/window.h"
#include "engine/input/touch.h"
#include "engine/loop/loop.h"
#include "engine/physics/physics.h"
#include "engine/reflection/static.h"
#include "engine/time/clock.h"
#include "engine/ui/hits.h"

namespace Engine {

constexpr float dragBegins = 0.015f;  // of the screen's width: a finger that means a tap trembles less
constexpr float sameSpot = 0.1f;      // of that width
constexpr double doubleTap = 0.35;    // seconds from a click to the next touch
constexpr double pauseInTaps = 0.7;   // seconds from touch to touch, after which a thumb means what it sees
constexpr double timeToSee = 1.5;     // seconds after which it does so without a pause

struct Grip {
  Pointer pointer;
  Ref<Pressable> pressed;
  Ref<Draggable> dragged;
  bool isOnInterface = false;
};

struct Click {
  Ref<Pressable> control;
  Vec2 place{0};
  // So long ago that no touch can seem to follow it quickly.
  double time = -1e9;
};

struct Hands {
  std::vector<Grip> fingers;
  Ref<Node> selected;
  Click last;
  Click tap;             // the last touch that dragged nothing, whatever it met
  double cameAt = -1e9;  // when quick taps found something else in its place
  bool isRepeated = false;
};
static Static<Hands> hands;

Node* SelectedElement() { return hands->selected.Get(); }
void SelectElement(Node* node) { hands->selected = node; }

static Grip* FindFinger(int id) {
  for (Grip& finger : hands->fingers)
    if (finger.pointer.finger == id) return &finger;
  return nullptr;
}

bool IsOnInterface(int id) {
  Grip* finger = FindFinger(id);
  return finger && finger->isOnInterface;
}

/// The nearest active component of that kind, on the object or around it.
template <class T>
static T* FindAround(Node* node, auto&& fits) {
  // Goes outwards from the node itself. A `fits` that always returns false makes this a visit to
  // every active match, as Press uses it.
  for (; node; node = node->Parent())
    for (Component* component : node->Components()) {
      T* found = component->IsActive() ? CastTable<T>::Cast(component) : nullptr;
      if (found && fits(*found)) return found;
    }
  return nullptr;
}

static Pressable* FindPressable(Node* node) {
  return FindAround<Pressable>(node, [](Pressable&) { return true; });
}

template <class T>
static void Tell(const Ref<T>& receiver, void (T::*hook)(const Pointer&), const Pointer& pointer) {
  // An empty receiver is skipped, so callers needn't check. What a hook throws is logged and ends
  // here, so that the other calls for this frame still happen.
  if (!receiver) return;
  try {
    ((*receiver).*hook)(pointer);
  } catch (...) {
    LogError("while a finger touched something", std::current_exception());
  }
}

static bool HasStopped(Draggable& touched, const Pointer& pointer) try {
  return touched.OnTouch(pointer);
} catch (...) {
  LogError("while a finger touched something", std::current_exception());
  return false;
}

/// The nearest thing that answers to taps. Solid things before it hide it, zones don't.
static Node* MeetInWorld(Vec2 pixel) {
  Camera* camera = MainCamera();
  if (!camera) return nullptr;
  for (const RayHit& hit : RaycastAll(camera->ToRay(pixel), endless, camera->layers))
    if (!hit.collider->IsTrigger() || FindPressable(hit.collider->node)) return hit.collider->node;
  return nullptr;
}

Node* MetAt(Vec2 pixel) {
  Graphic* front = FrontAt(pixel);
  return front ? front->node : MeetInWorld(pixel);
}

static bool IsSameSpot(Vec2 one, Vec2 other) { return glm::distance(one, other) < sameSpot * float(Window::Size().x); }

// True for a control that the last click seems to have uncovered: a button clicked at 10.0 s
// vanishes, and a touch at 10.2 s meets another one in its place. If the clicked control still
// lies where it was, its neighbours can be pressed at once.
static bool HasJustCome(const Pressable* pressed, Vec2 pixel) {
  const auto& [control, place, time] = hands->last;
  const double since = Time::Real() - time;
  if (!pressed || pressed == control.Get() || pressed->TakesLooseFinger() || since < 0 || since > doubleTap)
    return false;
  return IsSameSpot(place, pixel) && (!control || FindPressable(MetAt(place)) != control.Get());
}
bool HasJustCome(Vec2 pixel) { return HasJustCome(FindPressable(MetAt(pixel)), pixel); }

static bool IsRepeated(Pressable* met, Vec2 pixel) {
  const double now = Time::Real();
  // This touch takes the place of the last one before they are compared, so each touch is measured
  // against the one just before it.
  const auto [before, place, time] = std::exchange(hands->tap, {met, pixel, now});
  if (now < time || now - time > pauseInTaps || !IsSameSpot(place, pixel))
    hands->cameAt = -1e9;
  else if (before != FindPressable(MetAt(place)))
    hands->cameAt = now;
  return now - hands->cameAt < timeToSee;
}
bool IsRepeatedTap() { return hands->isRepeated; }

static void Press(const Touch& touch) {
  Grip finger{{touch.id, touch.position, touch.position, Vec2(0), {}}, {}, {}, false};
  finger.isOnInterface = FrontAt(touch.position);
  finger.pointer.met = MetAt(touch.position);
  finger.pressed = FindPressable(finger.pointer.met.Get());
  hands->isRepeated = IsRepeated(finger.pressed.Get(), touch.position);
  bool isTap = !HasJustCome(finger.pressed.Get(), touch.position);
  FindAround<Draggable>(finger.pointer.met.Get(), [&](Draggable& around) {
    // The &= has no short cut, so every draggable around hears of the touch even after one of them
    // has been stopped by it.
    isTap &= !HasStopped(around, finger.pointer);
    return false;
  });
  if (!isTap) finger.pressed = nullptr;
  auto* control = dynamic_cast<Component*>(finger.pressed.Get());
  hands->selected = control ? control->node : nullptr;
  // The finger is listed before OnPress, so that a hook that asks about it finds it.
  hands->fingers.push_back(finger);
  Tell(finger.pressed, &Pressable::OnPress, finger.pointer);
}

// On a screen 1000 pixels wide, a drag begins at 15 pixels from the start. The nearest draggable
// that wants this direction gets it; if none does, the nearest of any kind.
static void TryDrag(Grip& finger) {
  Vec2 way = finger.pointer.place - finger.pointer.start;
  if (finger.dragged || glm::length(way) < dragBegins * float(Window::Size().x)) return;
  if (finger.pressed && finger.pressed->KeepsFinger()) return;
  Node* met = finger.pointer.met.Get();
  finger.dragged = FindAround<Draggable>(met, [&](Draggable& around) { return around.TakesDrag(way); });
  if (!finger.dragged) finger.dragged = FindAround<Draggable>(met, [](Draggable&) { return true; });
  if (!finger.dragged) return;
  hands->tap = {};
  // The press is emptied before its release is told, and so lifting the finger later can't click
  // it.
  Tell(std::exchange(finger.pressed, nullptr), &Pressable::OnRelease, finger.pointer);
  Tell(finger.dragged, &Draggable::OnDragBegin, finger.pointer);
}

// Only for a finger that came down on the interface, drags nothing, and whose first object is gone
// or inactive.
static void HandOver(Grip& finger) {
  const Ref<Node>& met = finger.pointer.met;
  if (!finger.isOnInterface || finger.dragged || (met && met->IsActive())) return;
  Node* now = MetAt(finger.pointer.place);
  Pressable* taker = FindPressable(now);
  if (!taker || !taker->TakesLooseFinger()) return;
  finger.pointer.met = now;
  Tell(std::exchange(finger.pressed, taker), &Pressable::OnRelease, finger.pointer);
  Tell(finger.pressed, &Pressable::OnPress, finger.pointer);
}

static void Lift(const Grip& finger, bool isClick) {
  Tell(finger.dragged, &Draggable::OnDragEnd, finger.pointer);
  Tell(finger.pressed, &Pressable::OnRelease, finger.pointer);
  if (!isClick || !finger.pressed || FindPressable(MetAt(finger.pointer.place)) != finger.pressed.Get()) return;
  // Noted before OnClick, which may itself bring up the control that the next touch has to be
  // compared with.
  hands->last = {finger.pressed, finger.pointer.place, Time::Real()};
  Tell(finger.pressed, &Pressable::OnClick, finger.pointer);
}

static void FollowTouches() {
  for (const Touch& touch : Touches()) {
    if (touch.phase == TouchPhase::Begin) Press(touch);
    Grip* known = FindFinger(touch.id);
    if (!known) continue;
    known->pointer.place = touch.position, known->pointer.delta = touch.delta;
    if (touch.phase == TouchPhase::Move) HandOver(*known), TryDrag(*known);
    const bool isFlick = touch.phase == TouchPhase::End && !known->dragged;  // in a long frame there was no move before
    if (isFlick) TryDrag(*known);
    Grip finger = *known;  // whoever is told may bring new fingers about
    if (touch.IsOver()) {
      // Removed before the last hooks run, so they no longer find this finger among those on the
      // screen.
      std::erase_if(hands->fingers, [&](const Grip& one) { return one.pointer.finger == touch.id; });
      // A drag that begins only as the finger lifts still gets one OnDrag between its begin and
      // its end.
      if (isFlick) Tell(finger.dragged, &Draggable::OnDrag, finger.pointer);
      Lift(finger, touch.phase == TouchPhase::End);
    } else {
      Tell(finger.dragged, &Draggable::OnDrag, finger.pointer);
      Tell(finger.pressed, &Pressable::OnMove, finger.pointer);
    }
  }
}

static void FollowWheel() {
  const auto [place, notches] = Fingers::TakeWheel();
  if (notches == 0) return;
  // The first draggable outwards that accepts the notches ends the search; if none does, they
  // become a pinch at that place.
  if (!FindAround<Draggable>(MetAt(place), [&](Draggable& around) { return around.OnWheel(notches); }))
    Fingers::Pinch(place, notches);
}

static const AtPhase following(Phase::UiEvents, &FollowTouches);
static const AtPhase scrolling(Phase::UiEvents, &FollowWheel);

}  // namespace Engine
