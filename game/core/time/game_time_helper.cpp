/*
 * Adds the time of this run to the totals read at its start, and saves them at intervals.
 */
#include "game/core/time/game_time_helper.h"

#include "engine/files/preferences.h"
#include "engine/reflection/static.h"
#include "engine/time/clock.h"

namespace Varnholt {

namespace {

constexpr const char* timeInApp = "time_in_app";
constexpr const char* timeInAppNoAds = "time_in_app_no_ads";

struct TimePlayed {
  int all = 0, noAds = 0;
};
Static<TimePlayed> played;

}  // namespace

int GameTimeHelper::TimePlayInSecond() { return played->all; }
int GameTimeHelper::TimePlayInSecondNoAds() { return played->noAds; }

void GameTimeHelper::OnStart() {
  startTime = Time::Real();
  isPaused = false;
  earlierTime = Preferences::GetInt(timeInApp);
  earlierTimeNoAds = Preferences::GetInt(timeInAppNoAds);
}

void GameTimeHelper::OnFrame() {
  if (isPaused) return;
  double open = Time::Real() - startTime;
  played->all = int(open + earlierTime);
  played->noAds = int(open - totalPauseTime + earlierTimeNoAds);
  cooldownSaveTime += Time::Frame();
  if (cooldownSaveTime >= timeToSave) Save();
}

void GameTimeHelper::Save() {
  cooldownSaveTime = 0;
  Preferences::SetInt(timeInApp, played->all);
  Preferences::SetInt(timeInAppNoAds, played->noAds);
  Preferences::FlushInBackground();
}

void GameTimeHelper::OnPause(bool paused) {
  // A repeated pause would move `pausedTime` and lose the time before it; a repeated resume would
  // add the same absence again.
  if (paused == isPaused) return;
  isPaused = paused;
  if (paused)
    pausedTime = Time::Real();
  else
    totalPauseTime += Time::Real() - pausedTime;
}

}  // namespace Varnholt
