#pragma once
#include "game/monsters/ranged_bone_monster.h"

namespace Varnholt {

class CrossBoneBossBowDash;
class CrossBoneExecutorAttackSkill;

/// A unit that can show whom it aims at.
class ITargetIndicator {
public:
  virtual bool EnableIndicator() const = 0;
  virtual void SetEnableIndicator(bool isOn) = 0;
};

/// What a crossbow skeleton forgets between two lives.
struct CrossBoneLife {
protected:
  int attackCount = 0;     // bolts of this volley that have left
  Vec3 shootDirection{0};  // taken when it begins to aim
  bool isAiming = false;
  bool enableIndicator = false;
};

/// Shoots a volley of bolts along the line on which it began to aim: whoever steps aside is missed by all of them.
class CrossBone : public RangedBoneMonster, public ITargetIndicator, protected CrossBoneLife {
public:
  // Of bosses and their guards; others have none.
  Ref<CrossBoneExecutorAttackSkill> executorAttackSkill;
  Ref<CrossBoneBossBowDash> bowDashSkill;

  /// These two wait for no cooldown; while it attacks they do nothing, unless told to ignore that.
  void UseBowDash(bool ignoreAttackStatus);
  void UseExecutorAttack(bool ignoreAttackStatus);
  void ResetNormalAtkCooldown() { ResetNormalAttackCooldown(); }

  bool EnableIndicator() const override { return enableIndicator; }
  /// Its mark shows while it has a target.
  void SetEnableIndicator(bool isOn) override { enableIndicator = isOn; }

  void NormalAttack() override;
  void ProcessLogicNormalAttack() override;
  void LogicOnAttackFrame() override;
  void EndAttackNew() override;
  /// It keeps its aim, whoever hits it.
  void LookAt(Vec3 targetPosition, bool canForceRotate = false) override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void ResetForReuse() override;
  void OnFrame() override;

private:
  void Use(BaseSimpleMonsterSkill* skill, bool ignoreAttackStatus);
  Routine ShootVolley();

  int maxCountAttack = 3;
  float timePerAttack = 0.2f;  // seconds from bolt to bolt
  Ref<Node> indicator;         // an inactive child; may be none
  FIELDS(CrossBone, maxCountAttack, timePerAttack, executorAttackSkill, bowDashSkill, indicator)

  RoutineHandle volley;
};

}  // namespace Varnholt
