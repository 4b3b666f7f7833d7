#pragma once
#include "engine/events/event.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Sits in a new player's first battle, which ends by script instead of by a death.
class FtueUnlockHero : public FastSingleton<FtueUnlockHero> {
public:
  /// The hero or the boss would die now. Only the first call of a battle counts, and none in other battles.
  static void CheckToShowBattleTut();

  Event<> onShowBattleTut;

private:
  FIELDS(FtueUnlockHero)

  bool hasShowed = false;
};

}  // namespace Varnholt
