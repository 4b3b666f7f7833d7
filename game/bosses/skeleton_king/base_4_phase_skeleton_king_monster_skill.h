#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class SkeletonKingRefactor;

SkeletonKingRefactor& KingOf(const BaseSimpleMonsterSkill& skill);

/// Doesn't cool down while he sits on his throne.
class Base4PhaseSkeletonKingMonsterSkill : public Base4PhaseMonsterSkill {
public:
  void ForceCancelSkill() { BreakOff(); }
  void OnFrame() override;

protected:
  SkeletonKingRefactor& SkeletonKing() const { return KingOf(*this); }

  FIELDS(Base4PhaseSkeletonKingMonsterSkill)
};

}  // namespace Varnholt
