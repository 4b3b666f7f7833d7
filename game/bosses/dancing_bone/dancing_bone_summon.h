#pragma once
#include "game/monsters/skills/base_summon_skill.h"

namespace Varnholt {

class DancingBuff;

/// Fills up its escort, unless most of it still stands. It doesn't cool down during the dance.
class DancingBoneSummon : public BaseSummonSkill {
public:
  using BaseSummonSkill::Configure;
  /// Whom it calls is up to its template.
  void Configure(const Value& params) override { BaseSimpleMonsterSkill::Configure(params); }
  bool IsSkillReady() const override;

private:
  bool CoolsDown() const override;
  void OnSummoned(const std::vector<Ref<BaseMonster>>& minions) override;

  Ref<DancingBuff> dancingBuff;
  FIELDS(DancingBoneSummon, dancingBuff)
};

}  // namespace Varnholt
