#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class Lich;

/// A lich shoots a skull; a boss a fan of them.
class LichNormalAttackSkill : public BaseSimpleMonsterSkill {
public:
  using BaseSimpleMonsterSkill::Configure;
  /// Also "numTarget", and "isBurn", with which the skulls of a boss have their usual size.
  void Configure(const Value& params) override;
  void UseSkill() override;
  int NumAttack() const { return numAttack; }
  /// One for each skull of the fan, from left to right.
  const std::vector<Quat>& SpreadRotations() const { return _spreadRotations; }

  void OnWake() override;
  void OnStart() override { Spread(); }

private:
  void Spread();

  int numAttack = 1;
  float _spreadAngle = 60;  // degrees between two
  FIELDS(LichNormalAttackSkill, numAttack, _spreadAngle)

  Ref<Lich> lich;
  std::vector<Quat> _spreadRotations;
};

}  // namespace Varnholt
