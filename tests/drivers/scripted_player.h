/// Plays a battle with two fingers, as somebody would who knows the game and isn't clever: answers whatever panel is
/// open, else walks to what matters most, and lets go of the stick where there is something to fight. What it answers
/// and what it walks to are two lists in the .cpp: a new panel or a new kind of stage is one more row.
#pragma once
#include "engine/objects/object.h"
#include "engine/random/random.h"
#include "game/core/names.h"

#include <functional>

class Testbed;

namespace Varnholt {

class BaseAOEIndicator;

class ScriptedPlayer {
public:
  bool isMortal = true;                // else its heroes are well again in every frame
  bool walks = true;                   // else the squad fights where it stands
  bool getsUp = true;                  // after the squad's first fall, where that can be paid
  bool savesGems = false;              // and gets up for a video instead
  std::function<int(int)> chooseCard;  // of so many; without it the first
  bool hasAskedToGetUp = false;

  /// Once before each frame, from anywhere. It leaves a result on the screen.
  void Act();
  /// Takes both fingers off the screen.
  void Rest();
  /// Victory or defeat shows, and its way home takes a finger.
  static bool IsAtResult();

  /// False when that many seconds of the player's time were not enough.
  bool PlayUntil(Testbed& game, const std::function<bool()>& holds, double seconds);

private:
  bool Answer();
  void Walk();
  bool IsStuck(Engine::Vec3 here, float least);  // gets no farther than that
  void Steer(Engine::Vec2 axes);

  float sinceThought = 0;                        // seconds
  std::vector<Ref<BaseAOEIndicator>> marksSeen;  // at its last thought: it is no quicker than a hand
  bool isTapping = false, isSteering = false;
  // Where the squad came no nearer, or stands without anybody being near enough to pick something up.
  struct GivenUp {
    Engine::Vec3 goal;
    double at;
  };
  std::vector<GivenUp> givenUp;
  Engine::Vec3 stoodAt{0};
  double stoodSince = 0;
  int waysGivenUp = 0;
};

}  // namespace Varnholt
