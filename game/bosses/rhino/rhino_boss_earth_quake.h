#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class RhinoBoss;
class RhinoBossEarthQuakeSlowRingEffect;

/// Leaps at its target `numAttack` times in a row. Where it lands, the ground breaks in a ring that spreads.
class RhinoBossEarthQuake : public Base4PhaseMonsterSkill {
public:
  /// Also between two leaps of a series.
  bool IsSkillReady() const override;
  void ResetForReuse() override { Base4PhaseMonsterSkill::ResetForReuse(), _numAttacked = 0; }

protected:
  void ChargingPhase() override;
  void PutAway() override;

private:
  RhinoBoss& Boss() const;
  /// It has landed.
  void EndDash();
  void OnJumpDone();

  int numAttack = 3;
  float intervalBetweenAttack = 0.5f;                    // seconds
  float puddleInterval = 0.8f, puddleDmgMultiplier = 1;  // of the ring: seconds from step to step, and its rate
  Ref<RhinoBossEarthQuakeSlowRingEffect> poisingRingPrefab;
  Ref<Node> slowVfxPrefab;
  std::vector<float> radius;  // of the ring, step by step
  FIELDS(RhinoBossEarthQuake, numAttack, intervalBetweenAttack, puddleInterval, puddleDmgMultiplier, poisingRingPrefab,
         slowVfxPrefab, radius)

  int _numAttacked = 0;
};

}  // namespace Varnholt
