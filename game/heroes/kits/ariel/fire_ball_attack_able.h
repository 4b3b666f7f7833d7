#pragma once
#include "game/heroes/kits/ariel/blast_attack_box.h"

namespace Varnholt {

class AreaAttackDmg;

/// Ariel's fire ball: bursts where it hits somebody or ends. The mythic one then leaps from enemy to enemy, and splits
/// at its first burst.
class FireBallAttackAble : public BlastAttackBox {
public:
  Ref<Node> ownerTransform;  // a leap that finds nobody ends somewhere around this

  void SetMaxDistanceMove(float distance) override;
  void Explore() override;
  /// It leaves no burning ground, and flashes where it starts.
  void DisableAreaAttack();

  void OnFrame() override;

protected:
  void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) override;

private:
  void CauseDmg();
  void BurnGround();
  void Split();
  /// Each enemy once.
  IDamageable* GetNearestTarget();
  Vec3 NextGoal();
  Vec3 RandomGoal() const;
  void Jump(Vec3 end, float time);
  Routine JumpToTarget(Vec3 start, Vec3 end, float time);

  Ref<AreaAttackDmg> areaAttackDmg;
  float atkRadius = 0;  // metres, like all here
  bool isJumpingBall = false;
  float duration = 2;  // seconds of a leap
  float jumpHeight = 5;
  int numJump = 3;
  float scanRadius = 5;
  float mythicSpeed = 5;  // until it leaps
  FIELDS(FireBallAttackAble, areaAttackDmg, atkRadius, isJumpingBall, duration, jumpHeight, numJump, scanRadius,
         mythicSpeed)

  std::vector<Ref<IDamageable>> listAttackedTargets;
  int currNumJump = 0;
  bool hasTriggerJump = false;
  bool isOriginBall = true;  // else it has split from one
  bool leavesNoArea = false;
};

}  // namespace Varnholt
