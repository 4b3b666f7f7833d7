#pragma once
#include "game/monsters/skills/normal_attack_skills.h"

namespace Varnholt {

class ShamanBossNormalAttack : public MonsterNormalAttackSkill {
public:
  using MonsterNormalAttackSkill::Configure;
  /// Also "numTarget": the arrows of a shot.
  void Configure(const Value& params) override;

private:
  FIELDS(ShamanBossNormalAttack)
};

}  // namespace Varnholt
