#pragma once
#include "game/combat/attacks/attack_box.h"
#include "game/combat/projectiles/high_arc.h"

namespace Varnholt {

/// A snowflake that is lobbed onto the ground, and lies there until an enemy steps on it: that freezes all around.
class IceBearSnowFlakeAttack : public AttackBox {
public:
  void Init(Vec3 startPos, Vec3 targetPos, float speed, float radius, float freezeTime);
  /// It has landed, and becomes a trap.
  void Explode();
  void Attack();
  void Remove();
  void CallEndGame() { Remove(); }

  void OnStart() override;
  void OnContactEnter(Collider& other) override;
  void OnFrame() override;

private:
  float speedRate = 10;
  float gravity = 9.81f;
  float freezeTime = 5;  // seconds
  LayerMask heroLayer;   // whom it freezes
  Ref<Node> explodeVfxPrefab;
  FIELDS(IceBearSnowFlakeAttack, speedRate, gravity, freezeTime, heroLayer, explodeVfxPrefab)

  bool isMoving = false, isActiveTrap = false;
  HighArc arc;
  float radius = 0;
};

}  // namespace Varnholt
