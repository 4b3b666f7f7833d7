#pragma once
#include "game/combat/character/damageable.h"

namespace Varnholt {

struct BuildingConfig;

/// Whatever stands on a map and can be knocked down.
class BaseBuilding : public Component, public IDamageable, public IFreezeable {
public:
  std::string addressableKey;            // of the pool that it goes back to
  bool isCalculateToTotalDamage = true;  // it must fall for a base to be razed
  int id = 0, buildingId = 0, level = 1;
  bool hasConfig = true, isUnloading = false;
  Event<int> onHPLoss;

  float CurrentHealth() const { return currentHealth; }

  void Init(int id, int buildingId, int level, const BuildingConfig* config);
  virtual void FollowCharacter() {}
  /// Makes one that comes from a pool stand again.
  virtual void InitOnSpawn(Vec3 position, Quat rotation);
  /// Once; `isForce` leaves no loot.
  virtual void Remove(bool isForce);

  bool CanBeTargeted() const override { return true; }
  bool CheckTakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                       bool deadKnockBack = false, DamageData damageData = {}) override;
  bool IsDead() const override { return currentHealth <= 0; }
  UnitType GetUnitType() const override { return UnitType::BUILDING; }
  Node* Transform() const override { return IsAlive() ? node : nullptr; }
  Vec3 Position() const override { return node->Position(); }
  bool IsAttackableObject() const override { return false; }
  float GetPercentOfMaxHP(float percent) const override { return currentHealth * percent; }
  bool CanBeAttacked(AttackType) const override { return true; }
  float GetEvasionIgnore() const override { return 0; }
  float GetBlockIgnore() const override { return 0; }
  void CastNormalAttackEffect(IDamageable*, Quat) override {}
  void Freeze(float) override {}
  void Unfreeze() override {}

  void OnWake() override { currentHealth = health; }

private:
  Listeners* GetListeners() override { return &listeners; }
  void DeSpawnEnemy();

  float health = 100;
  bool canBeDamaged = true;
  FIELDS(BaseBuilding, addressableKey, buildingId, hasConfig, isCalculateToTotalDamage, level, health, canBeDamaged)

  float currentHealth = 0;
  bool hasDestroyed = false;
  Listeners listeners;
};

}  // namespace Varnholt
