#pragma once
#include "engine/particles/particles.h"
#include "game/combat/attacks/attack_box.h"

namespace Varnholt {

/// What an area knows of one who came into it.
struct ObjectData {
  Ref<Particles> vfx;     // played at each tick
  RoutineHandle routine;  // in areas that tick each target by itself
  bool outOfCollider = false;
};

/// An area that damages all who stand in it together, tick after tick, and goes on when its owner is gone. The first
/// tick waits for one physics step, which tells who is inside.
class ContinuousAttackBox : public AttackBox {
public:
  /// `rateDmg` is that of one tick.
  virtual void SetData(float rateDmg, BaseCharacterController* character, float interval);
  /// Forgets the target until it enters again.
  void RemoveVfx(IDamageable* dmgAble);

  void OnEnable() override;
  void OnStep() override { hasStepped = true; }
  void OnContactEnter(Collider& other) override;
  void OnContactExit(Collider& other) override;
  void OnFrame() override;
  void OnDisable() override;
  void OnDestroy() override { onInteract = nullptr; }

  DamageData damageData;
  std::function<void(IDamageable*)> onInteract;  // each frame, for each one inside
  std::function<void(Vec3)> onTargetDead;

protected:
  struct Target {
    Ref<IDamageable> dmgAble;  // none once it is removed
    ObjectData data;
    Touched body;
    bool IsInside() const { return !data.outOfCollider && body.IsStillOn(); }
  };

  virtual void Interact(IDamageable& dmgAble);
  virtual bool CheckHitCondition(Collider& other, IDamageable*& dmgAble);
  /// A target's own impact effect has just been made.
  virtual void OnImpactVfx(Collider&, Node&) {}
  virtual void AddDictVfxs(IDamageable& dmgAble, ObjectData obj);
  virtual float GetDamageMultiplier(IDamageable&) const { return 1; }
  /// Hurts all who are inside.
  virtual void Tick();

  /// All who live, inside or not, in the order in which they came; the others are removed. `visit` may remove any.
  template <class Visit>
  void ForEachTarget(Visit&& visit) {
    for (Target& target : dictVfxs) {
      if (target.dmgAble && !target.dmgAble->IsDead())
        visit(target);
      else
        Remove(target);
    }
  }
  void LetAllOut();

  float interval = 0;  // seconds

private:
  Routine IEDamage();
  void Damage(Target& target, float damage, bool isCrit);
  ObjectData NewImpactVfx(Collider& other);
  Target* FindTarget(const IDamageable* dmgAble);
  void Remove(Target& target);

  FIELDS(ContinuousAttackBox, damageData)

  std::vector<Target> dictVfxs;  // grows at contacts and shrinks before a frame's work, so never during a walk
  RoutineHandle ticks;
  bool isArmed = false, hasStepped = false;
  double activeSince = 0;  // game time: switched on, and armed
  // What is left of an owner who is gone.
  Tag targetTag, ownerTag;
  float ownerDmg = 0;
};

}  // namespace Varnholt
