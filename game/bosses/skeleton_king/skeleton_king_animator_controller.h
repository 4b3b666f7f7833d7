/*
 * Maps the King's moves to named triggers of his state machine, so that skills call a method
 * instead of spelling a trigger. The overrides give him poses and lengths of his own behind calls
 * that the base class already offers.
 */
#pragma once
#include "game/combat/character/character_animator_control.h"

namespace Varnholt {

/// Leads the King's state machine, content/controllers/skeleton_king.yaml.
class SkeletonKingAnimatorController : public CharacterAnimatorControl {
public:
  void PlayDashChargeStart() { SetTrigger("DashStart"); }
  void PlayDashLoop() { SetTrigger("DashLoop"); }
  void PlayDashEnd() { SetTrigger("DashEnd"); }
  void PlayWingSlashChargeStart() { SetTrigger("WingSlash_Start"); }
  void PlayWingSlashAtk() { SetTrigger("WingSlash_Atk"); }
  void PlaySwordGuard() { SetTrigger("Sword_guard"); }
  void PlaySwordGuardEnd() { SetTrigger("Sword_guard_end"); }
  // The crouch before a leap. It has no seated variant, unlike the jumping and landing poses.
  void PlayJumpStart() { SetTrigger("Battle_JumpStart"); }
  /// Out of whatever pose a skill was holding.
  void PlayRest() { SetTrigger("Rest"); }

  void PlaySummonAnimation() override { SetTrigger("Summon"); }
  void PlayJumpingAnimation() override;
  void PlayLandingAnimation() override;
  float PlayIntroAnimation() override;
  float PlayRage() override;
  float PlayDeathAnimation(DeathType type) override;

private:
  bool IsSeated() const;

  // What PlayDeathAnimation returns in place of the base's value.
  float customDeathAnimationLength = 0.5f;  // seconds
  FIELDS(SkeletonKingAnimatorController, customDeathAnimationLength)
};

}  // namespace Varnholt
