#include "game/monsters/skills/base_monster_attack_logic.h"

#include "game/monsters/base_monster.h"

namespace Varnholt {

void BaseMonsterAttackLogic::OnUpdateTargetAttack(IDamageable* newTarget) {
  CharacterAttackLogic::OnUpdateTargetAttack(newTarget);
  if (auto* monster = Get<BaseMonster>()) monster->UpdateTargetDestination();
}

}  // namespace Varnholt
