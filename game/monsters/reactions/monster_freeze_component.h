#pragma once
#include "game/combat/character/damageable.h"

namespace Varnholt {

class BaseMonster;

/// Lets a monster be frozen: it neither thinks nor moves until it thaws.
class MonsterFreezeComponent : public Component, public IFreezeable {
public:
  bool canFreeze = true;

  bool IsFrozen() const { return isFrozen; }
  /// One that is frozen already thaws when it would have.
  void Freeze(float duration) override;
  void Unfreeze() override;

  void OnWake() override;
  void OnDisable() override;

protected:
  Ref<BaseMonster> monster;

private:
  void SetFrozen(bool on);
  Routine UnfreezeAfter(float time);

  Color frozenTint{0.75f, 0.95f, 1.2f};
  FIELDS(MonsterFreezeComponent, frozenTint)

  bool isFrozen = false;
};

/// For a monster that a state machine animates: that runs on after every thaw, whoever has stopped it.
class NonInstancingMonsterFreezeComponent : public MonsterFreezeComponent {
public:
  void Unfreeze() override;

private:
  FIELDS(NonInstancingMonsterFreezeComponent)
};

}  // namespace Varnholt
