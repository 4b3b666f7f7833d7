/// What a hero can do in one turn of attack.
#pragma once
#include "game/combat/character/damageable.h"

namespace Varnholt {

class BaseHeroController;

class ISkill {
public:
  virtual bool CanUseSkill() = 0;
  /// Whether the hero's target is within its reach.
  virtual bool CanTargetUnit() = 0;
  virtual void UseSkill() = 0;
  virtual AttackType GetAttackType() const = 0;

protected:
  ~ISkill() = default;
};

/// The hero's plain attack, so that it can be chosen like the other skills.
class NormalAttackSkill final : public ISkill {
public:
  explicit NormalAttackSkill(BaseHeroController& hero, AttackType atkType = AttackType::All)
      : attackType(atkType), hero(hero) {}

  bool CanUseSkill() override { return true; }
  bool CanTargetUnit() override;
  void UseSkill() override;
  AttackType GetAttackType() const override { return attackType; }

  AttackType attackType;

private:
  BaseHeroController& hero;  // owns this
};

}  // namespace Varnholt
