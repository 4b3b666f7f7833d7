#pragma once
#include "game/pve/stages/game_state_with_bosses.h"

namespace Varnholt {

/// A stage that opens with its bosses, and is won when they are dead.
class BossGameState : public GameStateWithBosses {
protected:
  Task<> InitState() override;
  Task<> SetSpawnPos() override;
  Task<> ShowStartGame(Ref<Ship> ship) override;

private:
  bool HasIntro() const;

  FIELDS(BossGameState)
};

}  // namespace Varnholt
