/*
 * Copies the bolt's template at the bow, turned along the direction and placed under the
 * environment root instead of the shooter, and passes it to `Release`.
 */
#include "game/monsters/bones/cross_bow_man.h"

#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

ArrowAttackBox* CrossBowMan::SpawnArrow(Vec3 direction) {
  ArrowAttackBox* arrow = Copy(*arrowFootman->node, posSpawnArrow->Position(), LookRotation(direction),
                               CoreBattleSceneStuff::EnvironmentRoot())
                              ->Get<ArrowAttackBox>();
  Release(*arrow);
  return arrow;
}

}  // namespace Varnholt
