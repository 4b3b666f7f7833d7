#pragma once
#include "game/combat/attacks/attack_box.h"
#include "game/combat/projectiles/high_arc.h"

namespace Varnholt {

/// A stone lobbed in a high arc, which bursts where it comes down.
class StoneShardsAttack : public AttackBox {
public:
  /// Gives the seconds until it lands.
  float Init(Vec3 startPos, Vec3 targetPos, float speed, float radius);

  void OnContactEnter(Collider& other) override;
  void OnFrame() override;

protected:
  virtual void ShowBurst();

  Ref<Node> explodeVfxPrefab;
  float radius = 0;

private:
  void Explode();
  void DamageAround();

  LayerMask heroLayer;  // what the burst hits
  float speedRate = 10;
  float gravity = 9.81f;
  Ref<Node> visual;
  Vec3 rotateSpeed{0, 360, 0};  // degrees a second
  FIELDS(StoneShardsAttack, explodeVfxPrefab, heroLayer, speedRate, gravity, visual, rotateSpeed)

  bool isMoving = false;
  HighArc arc;
  float totalHorizontalDistance = 0;
  Vec3 startPos{0}, targetPos{0};
};

}  // namespace Varnholt
