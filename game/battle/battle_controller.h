#pragma once
#include "game/battle/battle_mode.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Leads a battle from its first wave to its end; what listened to the battle is forgotten with it.
class BattleController : public FastSingleton<BattleController> {
public:
  BattleMode battleMode = BattleMode::Campaign;

  void GoHome();

  void OnStart() override;
  void OnDestroy() override;

private:
  FIELDS(BattleController, battleMode)
  METHODS(BattleController, GoHome)
};

}  // namespace Varnholt
