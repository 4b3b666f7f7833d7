#pragma once
#include "game/monsters/skills/base_4_phase_repeated_skill.h"

namespace Varnholt {

/// Tornadoes run out along the spokes of a wheel, which turns on between two volleys, whichever way the boss faces.
class ShamanBossSandTornado : public Base4PhaseRepeatedSkill {
public:
  using Base4PhaseRepeatedSkill::Configure;
  /// Also "rateDmg" and "numAttack".
  void Configure(const Value& params) override;

  void OnFrame() override;

private:
  void ChargingPhase() override;
  void PlayStartSkillAnimation() override;
  void PlayEndSkillAnimation() override;
  void EndSkill() override;
  void PutAway() override;
  void MarkLanes();

  Ref<Node> indicator;  // an inactive child, which carries the curves
  float laneRadius = 0.8f;
  FIELDS(ShamanBossSandTornado, indicator, laneRadius)

  Quat heading{1, 0, 0, 0};
};

}  // namespace Varnholt
