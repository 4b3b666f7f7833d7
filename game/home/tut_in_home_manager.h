#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// Leads a new player through the first battles and the home screen.
class TutInHomeManager {
public:
  /// Until the first battle has ended, one way or the other.
  static bool IsInBattleTut();
  /// Remembered on the device and told to the backend.
  static void SetFtueStepBattle(int step, bool isCompleted = false);
};

}  // namespace Varnholt
