#pragma once
#include "game/monsters/base_monster.h"

namespace Varnholt {

class ArrowAttackBox;
class AttackBox;

/// Shoots pooled arrows, and strikes whoever stands too close for that.
class RangedBoneMonster : public BaseMonster {
public:
  Node* GetPosSpawnArrow() const { return posSpawnArrow.Get(); }

  void NormalAttack() override;
  void LogicOnAttackFrame() override;
  void OnStart() override;

protected:
  virtual void LogicOnAttackFrameMelee();
  virtual void PlayAttackAnimation();
  virtual bool IsAttackRanged() const;
  virtual ArrowAttackBox* SpawnArrow(Vec3 direction);
  /// It flies the way it faces; from a castle, down on whoever stands as far away as the target.
  void Release(ArrowAttackBox& arrow);
  void ProcessLogicNormalAttackMelee();

  Ref<ArrowAttackBox> projectilePrefab;
  Ref<AttackBox> attackBox;  // that it carries; may be none
  Ref<Node> posSpawnArrow;
  float rangedCheck = 1;          // it shoots at what is farther away
  float timeAttackFameMelee = 1;  // seconds until a blow lands

private:
  FIELDS(RangedBoneMonster, projectilePrefab, attackBox, posSpawnArrow, rangedCheck, timeAttackFameMelee)
  METHODS(RangedBoneMonster, LogicOnAttackFrameMelee)
};

}  // namespace Varnholt
