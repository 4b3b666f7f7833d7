#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// How long each fight of a battle took, in the player's time.
class RoundTimerDebugger : public FastSingleton<RoundTimerDebugger> {
public:
  void StartRound();
  void StopRound();
  void EndGame() { isFinishGame = true; }

  void OnStart() override;
  void OnFrame() override;

private:
  void Count();
  void Draw() const;

  int fontSize = 30;
  Vec2 rectPos{0}, rectSize{0};  // of the first line
  float yOffset = 0;             // from line to line
  Color color, colorTotal;
  FIELDS(RoundTimerDebugger, fontSize, rectPos, rectSize, yOffset, color, colorTotal)

  std::array<float, 5> roundTimes{};  // later ones are not shown
  float currentRoundTime = 0, totalTime = 0;
  int currentRound = 0;
  bool isFinishGame = false, isCoutingRoundTime = false;
};

}  // namespace Varnholt
