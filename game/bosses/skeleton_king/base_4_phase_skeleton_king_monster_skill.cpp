/*
 * Finds the skeleton king behind a skill; the cast throws if the skill's monster is not a
 * SkeletonKingRefactor.
 */
#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"

#include "game/bosses/skeleton_king/skeleton_king_refactor.h"

namespace Varnholt {

SkeletonKingRefactor& KingOf(const BaseSimpleMonsterSkill& skill) {
  return dynamic_cast<SkeletonKingRefactor&>(*skill.monster);
}

bool IsKingAwake(const BaseSimpleMonsterSkill& skill) { return !KingOf(skill).isSleeping; }

}  // namespace Varnholt
