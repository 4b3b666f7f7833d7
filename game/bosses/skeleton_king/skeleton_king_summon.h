#pragma once
#include "game/monsters/skills/base_summon_skill.h"

namespace Varnholt {

class BaseMovementSkill;

/// Calls `numSummon` minions, however many live already.
class SkeletonKingSummon : public BaseSummonSkill {
public:
  using BaseSummonSkill::Configure;
  /// Also "numSummon".
  void Configure(const Value& params) override;
  void UseSkill() override;
  /// They vanish: no kill, no loot.
  void KillAllSummonedMonster();
  void ForceCancelSkill();

private:
  bool CoolsDown() const override;
  int AmountToSummon() const override { return numSummon; }
  void Call();

  int numSummon = 5;
  Ref<Node> buffVFX;
  Ref<BaseMovementSkill> skeletonKingMovementSkill;  // comes first; may be none
  FIELDS(SkeletonKingSummon, numSummon, buffVFX, skeletonKingMovementSkill)
};

}  // namespace Varnholt
