/*
 * Turns presses, moves and lifts, whenever they are told, into lists of touches for each frame.
 * The functions in Fingers only change the records in `hand`; BeginFrame, run in the input phase,
 * drops fingers whose end was listed and lists the next state of the others, in `touches` or in
 * `taken`. PinchByWheel plays two more fingers through the same Press, Move and Cancel.
 */
#include "engine/input/touch.h"

#include "engine/loop/loop.h"
#include "engine/reflection/static.h"

namespace Engine {

/// What one finger did since the last frame, and what the game has seen of it.
struct Finger {
  int id;
  Vec2 position;  // by now
  Vec2 shown;     // in the last frame that listed it
  bool isShown = false, isTaken = false;
  bool isLifted = false, isCancelled = false;
  bool isOver = false;  // its last frame was listed

  // The first call reports a begin at the place of the press, whatever came after. Pressed at x
  // 10, moved to 30 and lifted before any frame, a finger shows Begin at 10, then End at 30 with a
  // delta of 20.
  Touch Show() {
    Touch touch{id, TouchPhase::Begin, isShown ? position : shown, {}};
    if (isShown) {
      touch.delta = position - shown;
      touch.phase = isCancelled                 ? TouchPhase::Cancel
                    : isLifted                  ? TouchPhase::End
                    : touch.delta != Vec2(0, 0) ? TouchPhase::Move
                                                : TouchPhase::Rest;
      isOver = isLifted;
    }
    isShown = true;
    shown = touch.position;
    return touch;
  }
};

/// Two fingers that a mouse wheel stands for. They stay down while the wheel turns on.
struct PinchByWheel {
  static constexpr int firstId = 100, secondId = 101;
  static constexpr float startDistance = 200, least = 60, most = 600;  // pixels from the middle
  static constexpr float pixelsPerNotch = 40, pixelsPerFrame = 12;
  static constexpr int restFrames = 10;  // until they leave after the last notch

  bool isOn = false;
  Vec2 center{0};
  float distance = 0, toGo = 0;
  int rested = 0;

  void Turn(Vec2 place, float notches) {
    // While the pinch is on, more notches only add to the distance to go; its center stays.
    toGo += notches * pixelsPerNotch;
    if (isOn) return;
    isOn = true;
    center = place;
    distance = startDistance;
    Fingers::Press(firstId, center - Vec2(distance, 0));
    Fingers::Press(secondId, center + Vec2(distance, 0));
  }
  void Go() {
    if (!isOn) return;
    // Spreads a notch over frames: 40 pixels go as 12, 12, 12 and 4.
    float step = std::clamp(toGo, -pixelsPerFrame, pixelsPerFrame);
    toGo -= step;
    distance += step;
    rested = step == 0 ? rested + 1 : 0;
    if (rested > restFrames || distance < least || distance > most) return Leave();
    Fingers::Move(firstId, center - Vec2(distance, 0));
    Fingers::Move(secondId, center + Vec2(distance, 0));
  }
  /// Without a release, so that nothing under them is clicked.
  void Leave() {
    isOn = false;
    rested = 0;
    Fingers::Cancel(firstId);
    Fingers::Cancel(secondId);
    // Having hit a limit with some way left, it starts again at the same center from 200 pixels.
    // The cancelled fingers are no longer found, so Press adds new ones with the same ids.
    if (std::abs(toGo) > 0) Turn(center, 0);
  }
};

struct Hand {
  std::vector<Finger> fingers;
  std::vector<Touch> touches, taken;
  PinchByWheel pinch;
  Fingers::Wheel wheel;

  // Skips lifted fingers, so that an id can be pressed again while its last touch still has its
  // end to show.
  Finger* Find(int id) {
    for (Finger& finger : fingers)
      if (finger.id == id && !finger.isLifted) return &finger;
    return nullptr;
  }
};
static Static<Hand> hand;

const std::vector<Touch>& Touches() { return hand->touches; }
const std::vector<Touch>& TakenTouches() { return hand->taken; }

static const Touch* FindAmong(const std::vector<Touch>& touches, int id) {
  auto found = std::ranges::find(touches, id, &Touch::id);
  return found == touches.end() ? nullptr : &*found;
}
const Touch* FindTouch(int id) { return FindAmong(hand->touches, id); }

static std::vector<bool (*)(Vec2)>& Takers() {
  static std::vector<bool (*)(Vec2)> known;
  return known;
}
TouchTaker::TouchTaker(bool (*takes)(Vec2 position)) { Takers().push_back(takes); }
bool IsTakenAt(Vec2 position) {
  return std::ranges::any_of(Takers(), [&](auto takes) { return takes(position); });
}

namespace Fingers {

void Press(int id, Vec2 position) {
  if (!hand->Find(id)) hand->fingers.push_back({id, position, position});
}

void Move(int id, Vec2 position) {
  if (Finger* finger = hand->Find(id)) finger->position = position;
}

void Lift(int id) {
  if (Finger* finger = hand->Find(id)) finger->isLifted = true;
}

void Cancel(int id) {
  if (Finger* finger = hand->Find(id)) finger->isLifted = finger->isCancelled = true;
}

void CancelAll() {
  // A pinch left on would have lost its fingers, and Turn would press no new ones.
  hand->pinch = {};
  for (Finger& finger : hand->fingers)
    if (!finger.isLifted) finger.isLifted = finger.isCancelled = true;
}

void Pinch(Vec2 center, float notches) { hand->pinch.Turn(center, notches); }

void TurnWheel(Vec2 place, float notches) { hand->wheel = {place, hand->wheel.notches + notches}; }
Wheel TakeWheel() { return std::exchange(hand->wheel, {}); }

void BeginFrame() {
  std::erase_if(hand->fingers, [](const Finger& finger) { return finger.isOver; });
  hand->touches.clear();
  hand->taken.clear();
  for (Finger& finger : hand->fingers) {
    if (FindTouch(finger.id) || FindAmong(hand->taken, finger.id)) continue;  // a second tap waits for the first
    // Decided once, where the finger came down; sliding on or off a taker changes nothing.
    if (!finger.isShown) finger.isTaken = IsTakenAt(finger.shown);
    (finger.isTaken ? hand->taken : hand->touches).push_back(finger.Show());
  }
  // Comes after the listing, so its moves show in the next frame.
  hand->pinch.Go();
}

}  // namespace Fingers

static const AtPhase showTouches(Phase::Input, Fingers::BeginFrame);

}  // namespace Engine
