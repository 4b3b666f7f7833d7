#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class BezierAttackBox;
class BezierCurve;

/// Volleys of shots along curves. Each is a whole use, and the monster keeps facing its target.
class Base4PhaseRepeatedSkill : public Base4PhaseMonsterSkill {
public:
  void ResetForReuse() override;
  void OnFrame() override;

protected:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  void PutAway() override;
  virtual void PlayStartSkillAnimation();
  virtual void PlayEndSkillAnimation();
  virtual void EndSkill();

  int numAttack = 1;
  float intervalBetweenAttack = 0;  // seconds
  std::string startAnimation, chargeAnimation, atkAnimation;
  float customTimeStartAnim = -1;  // seconds until the second; 0 or less: when the first has played
  std::vector<Ref<BezierCurve>> curves;
  Ref<BezierAttackBox> projectilePrefab;
  float landingRadius = 0;  // of a mark where each shot comes down; 0: none

  bool isCharging = false, isWaitingForNextAttack = false;
  int numAttacked = 0;

private:
  void Shoot(const BezierCurve& curve);
  Routine IENextAttack();

  FIELDS(Base4PhaseRepeatedSkill, numAttack, intervalBetweenAttack, startAnimation, chargeAnimation, atkAnimation,
         customTimeStartAnim, curves, projectilePrefab, landingRadius)
};

}  // namespace Varnholt
