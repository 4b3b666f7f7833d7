/// Fingers on the screen. The mouse is touch 0; where nothing scrolls, its wheel is a pinch of two fingers.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

enum class TouchPhase { Begin, Move, Rest, End, Cancel };

struct Touch {
  int id = 0;  // the same from begin to end; free for the next finger after that
  TouchPhase phase = TouchPhase::Begin;
  Vec2 position{0};  // pixels from the bottom left corner of the screen
  Vec2 delta{0};     // pixels since the last frame

  /// This is its last frame.
  bool IsOver() const { return phase == TouchPhase::End || phase == TouchPhase::Cancel; }
};

/// Those of this frame, the longest on the screen first. However short a touch is, one frame shows its begin and a
/// later one its end.
const std::vector<Touch>& Touches();
/// None when that finger is not on the screen.
const Touch* FindTouch(int id);

/// For what lies over the whole game: a touch that begins where `takes` answers true is hidden from the game to its
/// end.
struct TouchTaker {
  explicit TouchTaker(bool (*takes)(Vec2 position));
};
const std::vector<Touch>& TakenTouches();
bool IsTakenAt(Vec2 position);

/// Where fingers come from: the device, sessions of play, tests. What is told here shows in the next frame.
namespace Fingers {
void Press(int id, Vec2 position);
void Move(int id, Vec2 position);
void Lift(int id);
/// Takes the touch away without a release: nothing is clicked.
void Cancel(int id);
void CancelAll();
/// Two fingers around a place move apart, or together when negative; as one notch of a mouse wheel is 1.
void Pinch(Vec2 center, float notches);

struct Wheel {
  Vec2 place{0};
  float notches = 0;  // away from the hand
};
void TurnWheel(Vec2 place, float notches);
/// What it has turned since the last call.
Wheel TakeWheel();

/// Called by the loop at the start of each frame.
void BeginFrame();
}  // namespace Fingers

}  // namespace Engine
