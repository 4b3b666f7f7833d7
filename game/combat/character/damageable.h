/// What can be hit in a battle, what travels with a hit, and what a hit can do besides damage.
#pragma once
#include "engine/events/event.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(UnitType, HERO, MONSTER, BUILDING)
ENUM(DeathType, Normal, Critical, KnockBack)
ENUM(AttackType, All, Ground, Air)
ENUM(MonsterType, Creep, Mega, Elite, Boss)

struct DamageData {
  bool isDamageOverTime = false;  // never blocked
  bool isReflected = false;       // so it isn't given back again
  FIELDS(DamageData, isDamageOverTime)
};

/// A component that can be hit: a character, a building, a shield.
class IDamageable {
public:
  virtual bool CanBeTargeted() const = 0;
  /// False when the hit was evaded or refused; true also when it was then blocked or ignored.
  virtual bool CheckTakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                               bool applyKnockBack = true, bool deadKnockBack = false, DamageData damageData = {}) = 0;
  virtual bool IsDead() const = 0;
  virtual UnitType GetUnitType() const = 0;
  /// None once it is destroyed.
  virtual Node* Transform() const = 0;
  virtual Vec3 Position() const = 0;
  /// Whoever fights this keeps to it when hit by another; false for buildings.
  virtual bool IsAttackableObject() const = 0;
  virtual float GetPercentOfMaxHP(float percent) const = 0;
  virtual bool CanBeAttacked(AttackType attackType) const = 0;
  // The shares of a victim's chances that its hits ignore.
  virtual float GetEvasionIgnore() const = 0;
  virtual float GetBlockIgnore() const = 0;
  /// One of its hits that was no skill has landed; `rotation` looks from it to the target.
  virtual void CastNormalAttackEffect(IDamageable* target, Quat rotation) = 0;

  /// Told once, when it dies or is removed.
  template <class Receiver, class Class>
  void AddDestroyListener(Receiver* receiver, void (Class::*method)(IDamageable*)) {
    if (Listeners* listeners = GetListeners()) listeners->onDead.Add(receiver, method);
  }
  template <class Receiver, class Class>
  void RemoveDestroyListener(Receiver* receiver, void (Class::*method)(IDamageable*)) {
    if (Listeners* listeners = GetListeners()) listeners->onDead.Remove(receiver, method);
  }
  /// Told each time it comes back to life.
  template <class Receiver, class Class>
  void AddRevivalListener(Receiver* receiver, void (Class::*method)(IDamageable*)) {
    if (Listeners* listeners = GetListeners()) listeners->onRevival.Add(receiver, method);
  }
  template <class Receiver, class Class>
  void RemoveRevivalListener(Receiver* receiver, void (Class::*method)(IDamageable*)) {
    if (Listeners* listeners = GetListeners()) listeners->onRevival.Remove(receiver, method);
  }

protected:
  struct Listeners {
    Event<IDamageable*> onDead, onRevival;
  };
  /// None for what never dies.
  virtual Listeners* GetListeners() { return nullptr; }
  ~IDamageable() = default;
};

class IStunable {
public:
  virtual void Stun(float duration) = 0;
};

class IBurnable {
public:
  /// `burnVfx` is a template, or none.
  virtual void Burn(Node* burnVfx, float duration, float dmgPerSec, IDamageable* attacker) = 0;
};

class ISlowable {
public:
  /// `val` is the factor on its speed.
  virtual void SlowDown(Node* slowVfx, float val, float duration) = 0;
};

class ISproutable {
public:
  /// Roots it to the ground.
  virtual void Sprout(float duration) = 0;
};

class IFreezeable {
public:
  virtual void Freeze(float duration) = 0;
  virtual void Unfreeze() = 0;
};

class IKnockbackable {
public:
  virtual void ApplyKnockBack(Vec3 direction, float dist, float duration, std::function<void()> onComplete = {}) = 0;
};

}  // namespace Varnholt
