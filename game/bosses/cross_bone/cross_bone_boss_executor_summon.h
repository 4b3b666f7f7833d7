#pragma once
#include "game/monsters/skills/base_summon_skill.h"

namespace Varnholt {

class CrossBoneBossAnimatorController;

/// Fills his guard up to four executors. In his rage he then shoots together with them.
class CrossBoneBossExecutorSummon : public BaseSummonSkill {
public:
  CrossBoneBossExecutorSummon() { MAX_BONE_SUMMON = 4; }

  /// Also "useExecutorAttack".
  void Configure(const Value& params) override;
  void Configure(const BaseSkillConfig_New& config) override;
  void UseSkill() override;

private:
  int AmountToSummon() const override { return std::max(BaseSummonSkill::AmountToSummon(), 0); }
  Vec3 PlaceToSummon() const override;
  void OnSummoned(const std::vector<Ref<BaseMonster>>& minions) override;
  CrossBoneBossAnimatorController& Animator() const;
  Routine Summon();
  void AwaitCommand();
  void ShootTogether();

  Ref<Node> buffVFX;  // an inactive child
  bool useSummon = true, useExecutionAttack = false;
  float buffAtkRange = 2.5f;             // times their own
  float waitTimeToShootAfterSummon = 1;  // seconds
  FIELDS(CrossBoneBossExecutorSummon, buffVFX, useSummon, useExecutionAttack, buffAtkRange, waitTimeToShootAfterSummon)
};

}  // namespace Varnholt
