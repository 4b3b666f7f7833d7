#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class AttackBox;

/// He runs through the squad, and may turn round for a wing slash.
class SkeletonKingChargeAttack : public Base4PhaseMonsterSkill {
public:
  using Base4PhaseMonsterSkill::Configure;
  /// Also "rateDmg".
  void Configure(const Value& params) override;

  void ResetForReuse() override { Base4PhaseMonsterSkill::ResetForReuse(), isDashing = false; }
  void OnFrame() override;

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void PutAway() override;
  bool IsThroughSquad();
  void EndDash();

  float rateDmg = 1;
  float dashSpeed = 8, timeDash = 1;  // their product is his way; he runs twice as fast
  float maxDistanceAfterDashThroughPlayer = 4;
  float radius = 1, length = 8;  // of the mark
  Ref<AttackBox> attackBox;      // on an inactive child
  Ref<Node> dashVFX;
  bool isUseWingSlash = false;
  Ref<BaseSimpleMonsterSkill> wingSlashSkill;
  FIELDS(SkeletonKingChargeAttack, rateDmg, dashSpeed, timeDash, maxDistanceAfterDashThroughPlayer, radius, length,
         attackBox, dashVFX, isUseWingSlash, wingSlashSkill)

  bool isDashing = false;
  Vec3 dashDirection{0}, dashTarget{0};
  std::optional<Vec3> squadAtHit;
};

}  // namespace Varnholt
