/*
 * Checks the health after each reported hit and takes the jump attack from the boss once it is
 * below the threshold; health equal to it changes nothing.
 */
#include "game/home/first_battle/disable_jump_skill_when_low_health_in_ftue.h"

#include "game/bosses/skeleton_king/skeleton_king_boss_controller.h"

namespace Varnholt {

void DisableJumpSkillWhenLowHealthInFTUE::OnStart() {
  healthComponent->onPlayerGetHit.Add(this, &DisableJumpSkillWhenLowHealthInFTUE::CheckDisableJumpSkill);
}

void DisableJumpSkillWhenLowHealthInFTUE::CheckDisableJumpSkill(IDamageable*, bool, float) {
  if (IsEnabled() && healthComponent->hp < lowHPThreshold) bossController->RemoveJumpAttackSkill();
}

}  // namespace Varnholt
