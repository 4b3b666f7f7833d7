#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Knows how far the player has been guided through the first battle.
class TutInHomeManager : public Singleton<TutInHomeManager> {
public:
  /// Until the first battle has ended, one way or the other.
  static bool IsInBattleTut();
  /// Remembered on the device and told to the backend.
  static void SetFtueStepBattle(int step, bool isCompleted = false);

private:
  FIELDS(TutInHomeManager)
};

}  // namespace Varnholt
