/// Where a battle tells the developers' trackers how it goes. None of them records anything yet.
#pragma once
#include "game/core/names.h"

namespace Varnholt {

struct RoundTimerDebugger {
  static void StartRound() {}
  static void StopRound() {}
  static void EndGame() {}
};

struct VNAPMTracker {
  static void BeginChapter() {}
  /// Into the data folder; that ends the tracking.
  static void ExportCsv(const std::string& /*fileName*/) {}
};

struct JoystickAPMLogger {
  static void Stop() {}
};

}  // namespace Varnholt
