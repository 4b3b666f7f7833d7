#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

class FlyingSwordAttackBox;

/// Swords that gather behind the hero, and fly at enemies by themselves.
class FlyingSwordGearSubEffect : public GearSubEffect {
public:
  void Setup(GearSubEffectManager& battle, float remoteValue) override;
  void Deactive(IDamageable* hero) override;
  void OnUpdate() override;

private:
  void SpawnRicochetArrow();
  /// 0 is behind him, the others are to both sides of it. Those in the middle are taken first.
  int GetSpawnLocationIdx() const;
  Vec3 GetSpawnPosition(int index) const;
  void OnStartAttack(const Ref<FlyingSwordAttackBox>& sword) { std::erase(idleSwords, sword); }

  Ref<FlyingSwordAttackBox> arrowPrefab;
  Ref<Node> impactVfxPrefab;
  float timeSpawn = 0;  // seconds
  int minSpawnPerFrame = 0, maxSpawnPerFrame = 0, maxIdleSwords = 0;
  float angleBetweenSword = 0;  // degrees, seen from the hero
  float radiusSpawn = 0;        // metres
  float rangeAttack = 0;        // tiles around the squad
  float rateDmg = 0, damageProjectileSpeed = 0;
  FIELDS(FlyingSwordGearSubEffect, arrowPrefab, impactVfxPrefab, timeSpawn, minSpawnPerFrame, maxSpawnPerFrame,
         maxIdleSwords, angleBetweenSword, radiusSpawn, rangeAttack, rateDmg, damageProjectileSpeed)

  std::vector<Ref<FlyingSwordAttackBox>> idleSwords;
  float cooldown = 0;
};

/// Waits beside its owner until somebody comes near, then chases him.
class FlyingSwordAttackBox : public ArrowAttackBox {
public:
  using ArrowAttackBox::SetData;
  /// Where it is now is where it waits. The range is in tiles.
  void SetData(float rate, float rangeAttack, BaseCharacterController& character);

  int idxLocation = 0;                    // its place beside the owner
  std::function<void()> onStartAttacked;  // also when it ends without that

  void OnFrame() override;
  void OnDisable() override;

private:
  void Sway();
  bool HasTarget() const;
  /// Anybody around the squad, despite its name.
  IDamageable* GetNearestTarget();
  void StartAttack();
  void Chase();
  void LeavePlace();

  float rotateStartSpeed = 0, rotateAcceleration = 0;  // degrees a second, and how that grows
  float randomXOffset = 0.2f, height = 0.2f;           // of its sway, in metres
  float delay = 0.5f;                                  // seconds before it may attack
  Ref<Node> trail;
  FIELDS(FlyingSwordAttackBox, rotateStartSpeed, rotateAcceleration, randomXOffset, height, delay, trail)

  Vec3 startPosition{0};
  float cooldownDelay = 0, _radius = 0, _rotateSpeed = 0;
  bool isStartAttacked = false;
  Ref<IDamageable> _target;
};

}  // namespace Varnholt
