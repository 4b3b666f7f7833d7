/*
 * Initialises a boss already placed in the scene with its level, configured stats and all heroes.
 */
#include "game/battle/boss_init.h"

#include "game/battle/battle_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

void BossInit::OnStart() {
  boss->Init(true, bossLevel, nullptr, {}, &BattleController::ListHeroesAll(), true, &testBossConfig);
}

}  // namespace Varnholt
