/*
 * Starts the base class's music change when a battle exists and its mode isn't Campaign.
 */
#include "game/bosses/boss_music.h"

#include "game/battle/battle_controller.h"

namespace Varnholt {

void BossMusic::OnEnable() {
  if (BattleController::instance && !BattleController::IsMode(BattleMode::Campaign)) MusicChange::OnEnable();
}

}  // namespace Varnholt
