#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class AttackBox;

/// A dash at a distant target, until it hits somebody or its time is up.
class MonsterChargeSkill : public Base4PhaseMonsterSkill {
public:
  bool isActing = false;  // from the wind-up to the end of the dash
  bool isDashing = false;

  bool IsSkillReady() const override;
  /// Everything is put away, and it is ready again.
  void OnDie();

  void ResetForReuse() override;
  void OnFrame() override;

protected:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void PutAway() override;
  void EndDash();

  float rateDmg = 1;
  float dashSpeed = 10, timeDash = 1;
  float meeleDistance = 0;  // at this or less it isn't used
  float timeStartChargeAnim = 0.5f;
  float radius = 0;          // half the width of a mark along its way; 0: none
  Ref<AttackBox> attackBox;  // on an inactive child
  Ref<AttackData> customAttackData;
  Ref<Node> dashVFX;

private:
  Routine LoopWindUp();
  void ReturnToGround();

  FIELDS(MonsterChargeSkill, rateDmg, dashSpeed, timeDash, meeleDistance, timeStartChargeAnim, radius, attackBox,
         customAttackData, dashVFX)
  METHODS(MonsterChargeSkill, EndDash)

  Vec3 attackDir{0}, dashFrom{0};
};

}  // namespace Varnholt
