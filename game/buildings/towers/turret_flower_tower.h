#pragma once
#include "game/buildings/towers/ballistic_shell.h"
#include "game/buildings/towers/ballistic_tower.h"
#include "game/combat/attacks/damaging_zone.h"

namespace Varnholt {

class TurretFlowerAreaAttackDmg;

/// Spits seeds. Where one ends, the ground hurts and slows for a while.
class TurretFlowerTower : public BallisticTower {
public:
  float timeAttackArea = 3;   // seconds
  float interval = 0.5f;      // seconds between two hits of the area
  float slowRateArea = 0.7f;  // factor on the speed of those inside

private:
  Vec3 SightPoint() const override { return cannon->Position(); }
  void OnLaunched(BallisticShell& seed) override;

  Ref<Particles> shootVfx;
  FIELDS(TurretFlowerTower, timeAttackArea, interval, slowRateArea, shootVfx)
};

class TurretFlowerAttacker : public BallisticShell {
public:
  void SetArea(float duration, float interval, float slow) { _duration = duration, _interval = interval, _slow = slow; }

private:
  void Burst() override;
  void Destroy() override;
  void SpawnAreaAttack() const;

  Ref<TurretFlowerAreaAttackDmg> areaAttackDmg;
  FIELDS(TurretFlowerAttacker, areaAttackDmg)

  float _duration = 0, _interval = 0, _slow = 1;
};

class TurretFlowerAreaAttackDmg : public DamagingZone {
public:
  /// Without a `totalTime` it stays until somebody removes it.
  void SetData(float dmg, float interval, float totalTime, float range, float rateSlow, Tag tagAttack);

private:
  bool CheckHitCondition(Collider& other, IDamageable*& target) const override;
  void OnEntered(IDamageable& target) override;
  void OnLeft(IDamageable& target) override;

  FIELDS(TurretFlowerAreaAttackDmg)

  float slowDownRate = 0.8f;
  Tag tagAttack;
};

}  // namespace Varnholt
