/*
 * Adds up unscaled frame times for the whole battle and for the round in progress, and draws them
 * as a list. StartRound and StopRound mark out a round, and StopRound moves on to the next slot.
 * EndGame stops both counts, while the drawing goes on.
 */
#include "game/devtools/overlays/round_timer_debugger.h"

#include "engine/devgui/gui.h"
#include "engine/format/number.h"
#include "engine/time/clock.h"
#include "game/data/saves/core_data.h"
#include "game/devtools/overlays/overlays.h"

namespace Varnholt {

void RoundTimerDebugger::OnStart() {
  const GlobalData& settings = CoreData::Instance()->globalData;
  if (!settings.isDebug || !settings.isDebugTime) node->SetActive(false);
}

void RoundTimerDebugger::StartRound() {
  currentRoundTime = 0;
  isCoutingRoundTime = true;
}

void RoundTimerDebugger::StopRound() {
  isCoutingRoundTime = false;
  ++currentRound;
}

void RoundTimerDebugger::OnFrame() {
  if (!isFinishGame) Count();
  if (AreOverlaysShown()) Draw();
}

void RoundTimerDebugger::Count() {
  totalTime += Time::FrameUnscaled();
  // Time between rounds counts towards the total alone.
  if (!isCoutingRoundTime) return;
  currentRoundTime += Time::FrameUnscaled();
  if (currentRound < std::ssize(roundTimes)) roundTimes[currentRound] = currentRoundTime;
}

void RoundTimerDebugger::Draw() const {
  Gui::Style& label = Gui::GetSkin().label;
  label.fontSize = fontSize;
  label.text = color;
  // Counts the lines drawn, so that the total follows them: after two rounds they take rows 0 and
  // 1, and the total row 2.
  int rows = 0;
  for (int i = 0; i < std::ssize(roundTimes); ++i) {
    if (roundTimes[i] <= 0) continue;
    Gui::Label({rectPos + Vec2(0, yOffset * float(i)), rectSize},
               Format("Round {0}: {1:F2}s", {i + 1, roundTimes[i]}, Culture::invariant));
    ++rows;
  }
  label.text = colorTotal;
  Gui::Label({rectPos + Vec2(0, yOffset * float(rows)), rectSize},
             Format("Total    Time: {0:F2}s", {totalTime}, Culture::invariant));
}

}  // namespace Varnholt
