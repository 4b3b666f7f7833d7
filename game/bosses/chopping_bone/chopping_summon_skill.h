#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

/// Calls minions of one of the kinds in its data, until the boss has `maxNumSummon`. Never used while it has as many as
/// the data allows.
class ChoppingSummonSkill : public BaseSimpleMonsterSkill {
public:
  using BaseSimpleMonsterSkill::Configure;
  /// Also "numSummon".
  void Configure(const Value& params) override;
  bool IsSkillReady() const override;
  void UseSkill() override;
  /// Exactly so many, for a skill that awaits them and goes on.
  Routine SummonForBoneLeap(int customAmount);
  void OnEnemyDie(BaseMonster& monster);

private:
  int MinionCount() const;
  Routine SummonWhatIsMissing();
  Routine Summon(int amount);
  Task<> SummonAsync(int amount);

  float timeSummonFrame = 0.5f, timeSummonLoopAnim = 1;  // seconds until they come, and after that
  int maxNumSummon = 5;
  FIELDS(ChoppingSummonSkill, timeSummonFrame, timeSummonLoopAnim, maxNumSummon)
};

}  // namespace Varnholt
