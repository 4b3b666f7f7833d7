#pragma once
#include "game/monsters/bones/cross_bone.h"

namespace Varnholt {

class CrossBoneBossExecutorSummon;

/// What the CrossBone forgets between two lives.
struct CrossBoneBossLife {
protected:
  bool canMoveAround = true;
  bool isMovingWhileWaitCooldown = false;
  Vec3 currTargetDestination{0};
  float timeMove = 0;  // seconds of this walk
};

/// A marksman who keeps his distance. While he has nothing to shoot, he wanders about, and may be caught.
class CrossBoneBoss : public CrossBone, CrossBoneBossLife {
public:
  void TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                  bool deadKnockBack = false, DamageData damageData = {}) override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void ResetForReuse() override { CrossBone::ResetForReuse(), CrossBoneBossLife::operator=({}); }
  void OnFrame() override;

protected:
  bool IsAttackRanged() const override { return true; }
  ArrowAttackBox* SpawnArrow(Vec3 direction) override;

private:
  bool IsFreeToWalk() const;
  bool MayWander() const;
  void Wander();
  void StartWander();
  void EndWander();
  void SetCanMoveAround() { canMoveAround = true; }

  float distanceMoveAway = 6;         // of a walk
  float customRateNormalAtk = 0.55f;  // of each bolt
  Ref<CrossBoneBossExecutorSummon> executorSummonSkill;
  FIELDS(CrossBoneBoss, distanceMoveAway, customRateNormalAtk, executorSummonSkill)
  METHODS(CrossBoneBoss, SetCanMoveAround)
};

}  // namespace Varnholt
