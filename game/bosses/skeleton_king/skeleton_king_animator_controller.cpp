/*
 * Picks the King's jump and landing triggers by whether he still sleeps, and returns fixed lengths
 * in seconds for his intro, rage and death. The base class plays those three, and its own return
 * values are dropped.
 */
#include "game/bosses/skeleton_king/skeleton_king_animator_controller.h"

#include "game/bosses/skeleton_king/skeleton_king_refactor.h"

namespace Varnholt {

constexpr float kingIntroTime = 1.5f, kingRageTime = 2;  // seconds

bool SkeletonKingAnimatorController::IsSeated() const { return Get<SkeletonKingRefactor>()->isSleeping; }

// The flag is read at each call, so jump and landing match only while isSleeping keeps its value
// between them.
void SkeletonKingAnimatorController::PlayJumpingAnimation() { SetTrigger(IsSeated() ? "Jumping" : "Battle_Jumping"); }
void SkeletonKingAnimatorController::PlayLandingAnimation() { SetTrigger(IsSeated() ? "Landing" : "Battle_Landing"); }

float SkeletonKingAnimatorController::PlayIntroAnimation() {
  CharacterAnimatorControl::PlayIntroAnimation();
  return kingIntroTime;
}

float SkeletonKingAnimatorController::PlayRage() {
  CharacterAnimatorControl::PlayRage();
  return kingRageTime;
}

float SkeletonKingAnimatorController::PlayDeathAnimation(DeathType type) {
  CharacterAnimatorControl::PlayDeathAnimation(type);
  return customDeathAnimationLength;
}

}  // namespace Varnholt
