#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

class AttackBox;

/// Its ordinary blow hits all who stand in its way.
class MeleeBoss : public MeleeMonster {
public:
  void LogicOnAttackFrame() override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void OnFrame() override;

private:
  Ref<AttackBox> attackBox;  // on an inactive child
  FIELDS(MeleeBoss, attackBox)
};

}  // namespace Varnholt
