/// What flares up around a slime that is hit, and meets whoever stands there.
#pragma once
#include "game/combat/character/damageable.h"

namespace Varnholt {

/// A trigger that is switched on for a moment, and touches each target once.
class SlimeAura : public Component {
public:
  std::function<void(IDamageable*)> onInteract;

  /// By that chance, unless it shows already.
  void TryFlareUp(float chance);
  void Hide() { node->SetActive(false); }
  void AutoDestroy() { Destroy(node); }
  void Interact(IDamageable* dmgAble);
  bool CheckHitCondition(Collider& other, IDamageable*& dmgAble) const;

  void OnEnable() override { After("Hide", vfxDuration); }
  void OnDisable() override { CancelCalls(); }
  void OnContactEnter(Collider& other) override;
  void OnDestroy() override { onInteract = nullptr; }

protected:
  virtual void Touch(IDamageable& /*target*/) {}

  Tag tagAttack;

private:
  Ref<Node> impactVfxPrefab;
  float vfxDuration = 1;  // seconds
  FIELDS(SlimeAura, impactVfxPrefab, tagAttack, vfxDuration)
  METHODS(SlimeAura, Hide, AutoDestroy)
};

class AuraSlowTarget : public SlimeAura {
public:
  void SetData(float rateSlow, Tag tag) { slowDownRate = rateSlow, tagAttack = tag; }

private:
  void Touch(IDamageable& target) override;

  float slowDownRate = 0.8f;  // factor on speed
  float slowdownTime = 5;
  FIELDS(AuraSlowTarget, slowDownRate, slowdownTime)
};

/// Hurts, and throws back.
class AuraSlimeBurn : public SlimeAura {
public:
  void SetData(Tag tag) { tagAttack = tag; }
  void SetDmg(float damage) { dmg = damage; }
  void ApplyKnockback(Node& target) const;

private:
  void Touch(IDamageable& target) override;

  float dmg = 0;
  float knockbackDistance = 2, knockbackDuration = 0.3f;
  FIELDS(AuraSlimeBurn, dmg, knockbackDistance, knockbackDuration)
};

}  // namespace Varnholt
