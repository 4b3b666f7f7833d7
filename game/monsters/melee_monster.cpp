#include "game/monsters/melee_monster.h"

#include "game/combat/attacks/character_attack_logic.h"

namespace Varnholt {

void MeleeMonster::LogicOnAttackFrame() {
  PlayAttackSound();
  characterAttackLogic->CastNormalAttack();
}

}  // namespace Varnholt
