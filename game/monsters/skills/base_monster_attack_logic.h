#pragma once
#include "game/combat/attacks/character_attack_logic.h"

namespace Varnholt {

class BaseMonster;

/// A monster's targets and blows.
class BaseMonsterAttackLogic : public CharacterAttackLogic {
public:
  /// None where its owner is no monster.
  BaseMonster* MonsterOwner() const;
  // From then on it notices only whom it can reach.
  void SetAttackCheckerInCastle();
  void SetAttackCheckerDetactCastle() { NoticeWithin(GetAttackRange()); }

  /// Of a building the nearest wall: its middle may be out of reach.
  Vec3 GetTargetAttackPosition() const override;
  void OnAttackOtherCharacter() override;

protected:
  void OnUpdateTargetAttack(IDamageable* newTarget) override;

private:
  void NoticeWithin(float radius);

  FIELDS(BaseMonsterAttackLogic)
};

}  // namespace Varnholt
