#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class AttackBox;

/// A run through the squad and some way beyond it, along a mark. A kind adds the poses, and ends the skill.
class ChargeThroughSquad : public Base4PhaseMonsterSkill {
public:
  using Base4PhaseMonsterSkill::Configure;
  /// Also "rateDmg".
  void Configure(const Value& params) override;

  void ResetForReuse() override { Base4PhaseMonsterSkill::ResetForReuse(), isDashing = false; }
  void OnFrame() override;

protected:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void PutAway() override;
  virtual void EndDash();
  /// In metres a second.
  virtual float RunningSpeed() const { return 2 * dashSpeed; }

  float dashSpeed = 8, timeDash = 1;  // their product is its way; most run twice as fast
  bool isDashing = false;

private:
  bool IsThroughSquad();

  float rateDmg = 1;
  float maxDistanceAfterDashThroughPlayer = 4;
  float radius = 1, length = 8;  // of the mark
  Ref<AttackBox> attackBox;      // on an inactive child
  Ref<Node> dashVFX;
  FIELDS(ChargeThroughSquad, rateDmg, dashSpeed, timeDash, maxDistanceAfterDashThroughPlayer, radius, length, attackBox,
         dashVFX)

  Vec3 dashDirection{0}, dashTarget{0};
  std::optional<Vec3> squadAtHit;
};

}  // namespace Varnholt
