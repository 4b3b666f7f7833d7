#pragma once
#include "game/combat/character/damageable.h"

namespace Varnholt {

class BaseCharacterController;

/// A monster's shield: stops projectiles from every side, and blows that meet it face to face. It takes no damage.
class ShieldBox : public Component, public IDamageable {
public:
  /// `impactVfx` is a template that ends by itself.
  void SetData(BaseCharacterController& bearer, Node* impactVfx);
  BaseCharacterController* Owner() const;
  /// Shows the block on its side that is nearest to `attackBoxPos`; gives the new effect, when it has one.
  Node* SpawnImpactVfx(Vec3 attackBoxPos, Quat rot);

  bool CanBeTargeted() const override { return false; }
  bool CheckTakeDamage(float, bool, bool, IDamageable*, bool, bool, DamageData) override { return true; }
  bool IsDead() const override { return false; }
  UnitType GetUnitType() const override { return type; }
  Node* Transform() const override { return IsAlive() ? node : nullptr; }
  Vec3 Position() const override { return node->Position(); }
  bool IsAttackableObject() const override { return true; }
  float GetPercentOfMaxHP(float) const override { return 1; }
  bool CanBeAttacked(AttackType) const override { return true; }
  float GetEvasionIgnore() const override { return 0; }
  float GetBlockIgnore() const override { return 0; }
  void CastNormalAttackEffect(IDamageable*, Quat) override {}

  void OnContactEnter(Collider& other) override;

private:
  UnitType type = UnitType::MONSTER;
  Ref<BaseCharacterController> owner;
  Ref<Node> impactVfxPrefab;
  FIELDS(ShieldBox, type, owner, impactVfxPrefab)
};

}  // namespace Varnholt
