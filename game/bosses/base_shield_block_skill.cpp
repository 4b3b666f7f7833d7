#include "game/bosses/base_shield_block_skill.h"

#include "game/monsters/base_monster.h"

namespace Varnholt {

void BaseShieldBlockSkill::OnWake() {
  BaseSimpleMonsterSkill::OnWake();
  _shieldHolder = monster->Get<ShieldHolderController>();
}

/// Its end, too, goes on through a stun: the daze, or the answer.
void BaseShieldBlockSkill::OnFrame() {
  BaseSimpleMonsterSkill::OnFrame();
  if (IsInUse() && !monster->IsAttacking()) monster->SetIsAttacking(true);
}

}  // namespace Varnholt
