#pragma once
#include "game/combat/attacks/poison_puddle.h"

namespace Varnholt {

/// At its mythic level nobody gets out, and everybody sees why: a lock on each, once.
class LunarPoisonPuddle : public PoisonPuddle {
public:
  void OnContactExit(Collider& other) override;
  void OnDestroy() override;

protected:
  void Interact(IDamageable& dmgAble) override;

private:
  void Lock(IDamageable& dmgAble);
  void RemoveLock(IDamageable* dmgAble);
  void ForgetDead(IDamageable* dmgAble);

  Ref<Node> poisionLockVFX;
  FIELDS(LunarPoisonPuddle, poisionLockVFX)

  Map<Ref<IDamageable>, Ref<Node>> dictLockVFX;  // with those who have lost theirs
};

}  // namespace Varnholt
