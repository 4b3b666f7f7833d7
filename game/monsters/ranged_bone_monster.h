#pragma once
#include "game/monsters/base_monster.h"

namespace Varnholt {

class ArrowAttackBox;

/// Shoots pooled arrows, and strikes whoever stands too close for that.
class RangedBoneMonster : public BaseMonster {
public:
  void NormalAttack() override;
  void LogicOnAttackFrame() override;

protected:
  virtual void LogicOnAttackFrameMelee();
  virtual void PlayAttackAnimation();
  virtual bool IsAttackRanged() const;
  virtual ArrowAttackBox* SpawnArrow(Vec3 direction);

private:
  Ref<ArrowAttackBox> projectilePrefab;
  Ref<Node> posSpawnArrow;
  float rangedCheck = 1;          // it shoots at what is farther away
  float timeAttackFameMelee = 1;  // seconds until a blow lands
  FIELDS(RangedBoneMonster, projectilePrefab, posSpawnArrow, rangedCheck, timeAttackFameMelee)
  METHODS(RangedBoneMonster, LogicOnAttackFrameMelee)
};

}  // namespace Varnholt
