#pragma once
#include "game/heroes/kits/gun_master/gun_master_skill.h"

namespace Varnholt {

class GunMasterUltimateBomb;

/// It's show time: a ring of bombs rolls away from him; at the mythic level four, one after the other.
class GunMasterUltimateSkill : public GunMasterSkill {
public:
  void SetData(SkillData& data, BaseHeroController& hero, AttackType atkType = AttackType::All) override;
  /// It has no chance to roll.
  bool CanUseSkill() override;
  void UseSkill() override;

private:
  void RealUseSkill();
  Routine Show() override;
  /// The next ring, from his wind-up on.
  Routine Cast();
  Routine IESpawnUltimateBomb();
  void Throw(Vec3 direction);

  int maxCountCastMythic = 3;  // further rings
  float angeRotateMythic = 15;
  Ref<GunMasterUltimateBomb> ultimateBombPrefab;
  FIELDS(GunMasterUltimateSkill, maxCountCastMythic, angeRotateMythic, ultimateBombPrefab)
};

}  // namespace Varnholt
