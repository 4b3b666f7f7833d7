#include "game/monsters/bones/cross_bow_man.h"

#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

ArrowAttackBox* CrossBowMan::SpawnArrow(Vec3 direction) {
  ArrowAttackBox* arrow = Copy(*arrowFootman->node, posSpawnArrow->Position(), LookRotation(direction),
                               CoreBattleSceneStuff::EnvironmentRoot())
                              ->Get<ArrowAttackBox>();
  arrow->SetData(1, this, nullptr);
  const float speed = characterStasController->generalConfig.attackProjectileSpeed;
  if (IsInCastle() && HasTarget())
    arrow->ShootAt(Flat(TargetAttack()->Position()), speed);
  else
    arrow->SetMove(speed);
  return arrow;
}

}  // namespace Varnholt
