#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class SandwormBoss;
class SandwormBossAnimationController;

/// Goes down, follows the squad below the ground, and bursts out where that stood last.
class SandwormWormStep : public Base4PhaseMonsterSkill {
public:
  bool IsSkillReady() const override { return Base4PhaseMonsterSkill::IsSkillReady() && !_isUsingSkill; }
  void UseSkill() override;
  void ResetForReuse() override { Base4PhaseMonsterSkill::ResetForReuse(), _isUsingSkill = false; }

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  void PutAway() override;
  Routine Track();
  Routine ComeUp();
  void StrikeAll();
  void Surface();
  SandwormBoss& Boss() const;
  SandwormBossAnimationController& Clips() const;

  float lockDuration = 1;  // seconds that it follows the squad
  LayerMask heroesLayer{"Player"};
  float knockbackDistance = 3, knockbackDuration = 0.4f;
  FIELDS(SandwormWormStep, lockDuration, heroesLayer, knockbackDistance, knockbackDuration)

  float _lockElapsed = 0;
  Vec3 _targetPos{0};
  bool _isUsingSkill = false;
  RoutineHandle tracking;
};

}  // namespace Varnholt
