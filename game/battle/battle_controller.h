#pragma once
#include "game/battle/battle_mode.h"
#include "game/core/singleton.h"

namespace Varnholt {

ENUM(BattleState, LOADING, PLAYING, WAIT_REVIVAL, END)

/// Leads a battle from its first wave to its end; what listened to the battle is forgotten with it.
class BattleController : public FastSingleton<BattleController> {
public:
  BattleMode battleMode = BattleMode::Campaign;
  BattleState battleState = BattleState::LOADING;
  int killCountWave = 0;

  // Outside a battle all three are false.
  static bool IsGamePlaying() { return instance && instance->battleState == BattleState::PLAYING; }
  static bool IsGameEnd() { return instance && instance->battleState == BattleState::END; }
  static bool IsGameOver() { return instance && instance->isGameOver; }

  int KillCount() const { return killCount; }
  void SetKillCount(int count) { killCount = count; }

  void GoHome();

  void OnStart() override;
  void OnDestroy() override;

private:
  FIELDS(BattleController, battleMode)
  METHODS(BattleController, GoHome)

  bool isGameOver = false;
  int killCount = 0;
};

}  // namespace Varnholt
