/*
 * Ties a skill to the king who uses it. KingOf and IsKingAwake stand outside the class, so that a
 * skill with another base, such as FastHeavyStrike, can share them.
 */
#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class SkeletonKingRefactor;

SkeletonKingRefactor& KingOf(const BaseSimpleMonsterSkill& skill);
bool IsKingAwake(const BaseSimpleMonsterSkill& skill);

/// Doesn't cool down while he sits on his throne.
class Base4PhaseSkeletonKingMonsterSkill : public Base4PhaseMonsterSkill {
public:
  void ForceCancelSkill() { BreakOff(); }

protected:
  bool CoolsDown() const override { return IsKingAwake(*this) && Base4PhaseMonsterSkill::CoolsDown(); }
  SkeletonKingRefactor& SkeletonKing() const { return KingOf(*this); }

  FIELDS(Base4PhaseSkeletonKingMonsterSkill)
};

}  // namespace Varnholt
