#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

class IceBreakAttackBox;

/// A block of ice that flies at the nearest enemy, and bursts.
class IceBreakGearSubEffect : public GearSubEffect {
public:
  void Setup(GearSubEffectManager& battle, float remoteValue) override;
  void OnUpdate() override;

private:
  /// False when nobody is near.
  bool SpawnIceBreak();
  void Explode(Vec3 place);
  void Hit(IDamageable& target);
  void ShowImpactVFX(Vec3 position) const;

  Ref<IceBreakAttackBox> arrowPrefab;
  Ref<Node> impactVfxPrefab, vfxPrefab;  // on each one hit, and where it bursts
  Ref<AttackData> attackData;            // or none
  float timeSpawn = 0;                   // seconds
  float rateDmg = 0;                     // 0 leaves only `attackData`
  float rangeAttack = 20, damageRadius = 0, radiusSpawn = 0;
  float damageProjectileSpeed = 0, maxDistanceMove = 0;
  FIELDS(IceBreakGearSubEffect, arrowPrefab, impactVfxPrefab, vfxPrefab, attackData, timeSpawn, rateDmg, rangeAttack,
         damageRadius, radiusSpawn, damageProjectileSpeed, maxDistanceMove)

  float cooldown = 0;
};

class IceBreakAttackBox : public ArrowAttackBox {
public:
  std::function<void(Vec3)> onHit;  // where the one who was hit stands; for this flight

  void OnDisable() override;

protected:
  void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) override;

private:
  FIELDS(IceBreakAttackBox)
};

}  // namespace Varnholt
