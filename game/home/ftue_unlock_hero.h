#pragma once
#include "engine/events/event.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Ends the first chapter, which is won by a script: a second hero joins. In other chapters it rests.
class FtueUnlockHero : public FastSingleton<FtueUnlockHero> {
public:
  /// The hero or the boss would die now. Only the first call of a battle counts, and none in other battles.
  static void CheckToShowBattleTut();

  Event<> onShowBattleTut;

  void OnStart() override;

private:
  Routine RescuseLunar();

  float delayShowUnlockLunar = 1;  // seconds after the last stage has ended
  FIELDS(FtueUnlockHero, delayShowUnlockLunar)

  bool hasShowed = false;
};

}  // namespace Varnholt
