#include "game/bosses/base_shield_block_skill.h"

#include "game/monsters/base_monster.h"

namespace Varnholt {

void BaseShieldBlockSkill::OnWake() {
  BaseSimpleMonsterSkill::OnWake();
  _shieldHolder = monster->Get<ShieldHolderController>();
}

}  // namespace Varnholt
