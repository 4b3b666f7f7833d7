/*
 * Adds the King's dash poses to the shared charge, each after the base class has done its part.
 * The dash ends in idle or, with isUseWingSlash set, in a wing slash.
 */
#include "game/bosses/skeleton_king/skeleton_king_charge_attack.h"

#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"
#include "game/bosses/skeleton_king/skeleton_king_animator_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"

namespace Varnholt {

void SkeletonKingChargeAttack::ChargingPhase() {
  ChargeThroughSquad::ChargingPhase();
  KingOf(*this).AnimatorControl().PlayDashChargeStart();
}

void SkeletonKingChargeAttack::EnterSkillPhase() {
  ChargeThroughSquad::EnterSkillPhase();
  KingOf(*this).AnimatorControl().PlayDashLoop();
}

void SkeletonKingChargeAttack::EndDash() {
  ChargeThroughSquad::EndDash();
  KingOf(*this).AnimatorControl().PlayDashEnd();
  // One or the other, not both: going idle as well would end the attack under the slash.
  if (!isUseWingSlash) return ReturnIdleAfterSkill();
  FaceSquad();
  wingSlashSkill->UseSkill();
}

}  // namespace Varnholt
