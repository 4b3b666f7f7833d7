#pragma once
#include "game/combat/attacks/character_attack_logic.h"

namespace Varnholt {

/// A monster's targets and blows.
class BaseMonsterAttackLogic : public CharacterAttackLogic {
protected:
  void OnUpdateTargetAttack(IDamageable* newTarget) override;

private:
  FIELDS(BaseMonsterAttackLogic)
};

}  // namespace Varnholt
