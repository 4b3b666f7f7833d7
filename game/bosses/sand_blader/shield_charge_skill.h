#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class AttackBox;

/// Runs ahead behind its shield, and pushes everybody out of the way.
class ShieldChargeSkill : public Base4PhaseMonsterSkill {
public:
  void SetData(const SkillData& data) override;
  bool IsSkillReady() const override;
  void UseSkill() override;

  void ResetForReuse() override { Base4PhaseMonsterSkill::ResetForReuse(), _isDashing = false; }
  void OnFrame() override;

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void PutAway() override;
  void EndDash();
  void EndSkill();

  Ref<AttackBox> attackBox;  // on an inactive child
  Ref<Node> dashVFX;
  float radius = 1;  // half the width of the mark
  FIELDS(ShieldChargeSkill, attackBox, dashVFX, radius)
  METHODS(ShieldChargeSkill, EndDash)

  bool _isDashing = false;
  Vec3 _attackDir{0};
};

}  // namespace Varnholt
