/*
 * Lays the boss's own animations over the phases of a charge through the squad, and makes it
 * immortal as the run begins.
 */
#include "game/bosses/chopping_bone/chopping_charge_attack.h"

#include "game/bosses/chopping_bone/chopping_bone_boss.h"
#include "game/monsters/animation/chopping_bone_boss_instanced_animation_controller.h"

namespace Varnholt {

void ChoppingChargeAttack::ChargingPhase() {
  ChargeThroughSquad::ChargingPhase();
  ShowChargingVFX();
  ChoppingBoneBossOf(*this).GetAnimationController().PlayDashChargeStart();
}

void ChoppingChargeAttack::EnterSkillPhase() {
  ChargeThroughSquad::EnterSkillPhase();
  monster->isImmortal = true;
  ChoppingBoneBossOf(*this).GetAnimationController().PlayDashAttack();
}

void ChoppingChargeAttack::EndDash() {
  ChargeThroughSquad::EndDash();
  ChoppingBoneBossOf(*this).GetAnimationController().PlayDashEnd();
  ReturnIdleAfterSkill();
}

void ChoppingChargeAttack::PutAway() {
  // Tied to a running dash, so that putting the skill away at another time doesn't touch an
  // immortality set elsewhere.
  if (isDashing) monster->isImmortal = false;
  ChargeThroughSquad::PutAway();
}

}  // namespace Varnholt
