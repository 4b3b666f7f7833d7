#pragma once
#include "game/monsters/skills/base_summon_skill.h"

namespace Varnholt {

/// Calls bombers around the squad, and sends them at it with burning fuses.
class KaBoneSummon : public BaseSummonSkill {
public:
  using BaseSummonSkill::Configure;
  /// Also "numSummon".
  void Configure(const Value& params) override;

private:
  int AmountToSummon() const override { return numSummon; }
  Vec3 PlaceToSummon() const override { return SquadPosition(); }
  void OnSummoned(const std::vector<Ref<BaseMonster>>& minions) override;
  Task<> SendOff(std::vector<Ref<BaseMonster>> minions);

  int numSummon = 4;
  float delayCommand = 0.5f;  // seconds that they wait for it
  FIELDS(KaBoneSummon, numSummon, delayCommand)
};

}  // namespace Varnholt
