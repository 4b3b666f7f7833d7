#pragma once
#include "game/monsters/skills/base_summon_skill.h"

namespace Varnholt {

/// Calls `numSummon` minions, however many live already.
class AssassinSummon : public BaseSummonSkill {
public:
  using BaseSummonSkill::Configure;
  /// Also "numSummon".
  void Configure(const Value& params) override;

private:
  int AmountToSummon() const override { return numSummon; }

  int numSummon = 5;
  FIELDS(AssassinSummon, numSummon)
};

}  // namespace Varnholt
