/// The ordinary attack as a skill: the monster's body knows how it goes.
#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

/// It can be frozen and pushed meanwhile, and its other skills go on cooling down.
class MonsterNormalAttackSkill : public BaseSimpleMonsterSkill {
public:
  void UseSkill() override;
  void OnEnable() override { canFreezeWhenUsingSkill = true; }

private:
  bool isAutoReturnIdle = true;  // otherwise the monster ends its attack itself
  FIELDS(MonsterNormalAttackSkill, isAutoReturnIdle)
};

/// Its cooldown runs from the start of the blow, and it is never ready during another attack.
class BossNormalAttackSkill : public BaseSimpleMonsterSkill {
public:
  bool IsSkillReady() const override;
  void UseSkill() override;

private:
  FIELDS(BossNormalAttackSkill)
};

}  // namespace Varnholt
