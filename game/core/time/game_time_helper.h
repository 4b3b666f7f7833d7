#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Counts how long the game was played on this device, once with and once without the time it lay in the background.
class GameTimeHelper : public Component {
public:
  // Seconds, over all runs.
  static int TimePlayInSecond();
  static int TimePlayInSecondNoAds();

  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;

private:
  void Save();

  float timeToSave = 10;  // seconds between saves
  float cooldownSaveTime = 0;
  double startTime = 0, pausedTime = 0, totalPauseTime = 0;
  int earlierTime = 0, earlierTimeNoAds = 0;
  bool isPaused = false;
  FIELDS(GameTimeHelper, timeToSave)
};

}  // namespace Varnholt
