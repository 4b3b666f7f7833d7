#pragma once
#include "game/monsters/skills/base_movement_skill.h"

namespace Varnholt {

class SkeletonKingNormalAttack : public BaseSimpleMonsterSkill {
public:
  void UseSkill() override;
  FIELDS(SkeletonKingNormalAttack)
};

/// He moves behind his raised sword.
class SkeletonKingMovementSkill : public BaseMovementSkill {
public:
  void UseSkill() override;
  FIELDS(SkeletonKingMovementSkill)
};

}  // namespace Varnholt
