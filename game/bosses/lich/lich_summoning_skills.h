/// How a lich calls minions.
#pragma once
#include "game/monsters/skills/base_summon_skill.h"

namespace Varnholt {

class Lich;

/// Calls the next ones when all of the last are dead.
class LichSumonMinionSkill : public BaseSummonSkill {
public:
  using BaseSummonSkill::Configure;
  /// Also "numSummon".
  void Configure(const Value& params) override;
  void SetData(const SkillData& data) override;
  bool IsSkillReady() const override;

protected:
  int AmountToSummon() const override { return numSummon; }

  int numSummon = 5;

private:
  FIELDS(LichSumonMinionSkill, numSummon)
};

/// He blinks, and calls them meanwhile, however many live already. The shot after the blink ends it.
class LichGreaterBlinkSumon : public LichSumonMinionSkill {
public:
  bool canSpamSumon = false;  // as its document says; nothing depends on it

  using LichSumonMinionSkill::Configure;
  /// Also "canSpam".
  void Configure(const Value& params) override;
  bool IsSkillReady() const override { return cooldownCounter <= 0; }
  void UseSkill() override;

  void OnWake() override;

private:
  Routine Call();

  bool isOnlyBlink = false;
  FIELDS(LichGreaterBlinkSumon, isOnlyBlink)

  Ref<Lich> lich;
};

}  // namespace Varnholt
