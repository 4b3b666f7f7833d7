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

private:
  void SetFrozen(bool on);
  Routine UnfreezeAfter(float time);

  Color frozenTint{0.55f, 0.85f, 1.3f};
  FIELDS(MonsterFreezeComponent, frozenTint)

  Ref<BaseMonster> monster;
  bool isFrozen = false;
};

}  // namespace Varnholt
