#pragma once
#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"

namespace Varnholt {

class JumpController;

/// He leaps to where the heroes stood when he crouched, and throws back whoever is still there. Nothing hurts him until
/// he has landed.
class JumpAttack : public Base4PhaseSkeletonKingMonsterSkill {
public:
  using Base4PhaseSkeletonKingMonsterSkill::Configure;
  /// Also "rateDmg".
  void Configure(const Value& params) override;

  void ResetForReuse() override { Base4PhaseSkeletonKingMonsterSkill::ResetForReuse(), isTracking = false; }
  void OnWake() override;
  void OnFrame() override;

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void PutAway() override;
  void LookAtPlayer() { FaceSquad(); }
  Vec3 HeroesCenter() const;
  void BecomeMortal();
  void CastAttack();
  void Crush(Node& target);
  void DoneJumpAttack();

  float dmgRate = 1, radius = 3;
  float stunDuration = 1, knockbackDistance = 5, knockbackTime = 0.5f;
  Ref<Node> warningVFX;  // follows the heroes while he crouches
  Ref<Node> landingVFX;
  FIELDS(JumpAttack, dmgRate, radius, stunDuration, knockbackDistance, knockbackTime, warningVFX, landingVFX)

  Ref<JumpController> jumpController;
  bool isTracking = false;
  Vec3 targetPoint{0};
};

}  // namespace Varnholt
