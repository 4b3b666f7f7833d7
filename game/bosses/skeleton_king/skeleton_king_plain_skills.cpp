/*
 * Gives the King an ordinary attack, which goes idle after the monster's own waiting time, and a
 * move made in the sword-guard pose.
 */
#include "game/bosses/skeleton_king/skeleton_king_plain_skills.h"

#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"
#include "game/bosses/skeleton_king/skeleton_king_animator_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"

namespace Varnholt {

void SkeletonKingNormalAttack::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  monster->NormalAttack();
  ReturnIdleDelay(monster->timeWaitCallEndAttack);
}

void SkeletonKingMovementSkill::UseSkill() {
  BaseMovementSkill::UseSkill();
  // Read after the base call, so he takes the pose only if a move began.
  if (isUsingMovementSkill) KingOf(*this).AnimatorControl().PlaySwordGuard();
}

}  // namespace Varnholt
