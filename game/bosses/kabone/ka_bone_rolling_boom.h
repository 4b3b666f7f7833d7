#pragma once
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseMonster;

/// Rolls straight on, and bursts at a hero, a wall, the end of the ground, or when its fuse has burnt down.
class KaBoneRollingBoom : public Component {
public:
  void Init(float damage);
  void SetMonster(BaseMonster& owner);
  void SetAutoExplosion(float seconds) { After("Explore", seconds); }
  void SetExplosionScale(float scale, float radius) { explosionScale = scale, exploreRadius = radius; }
  void SetRollingSpeed(float speed) { moveSpeed = speed; }

  void OnFrame() override;
  void OnContactEnter(Collider& other) override;

private:
  Routine WatchGround();
  void Explore();

  float moveSpeed = 5;
  float exploreRadius = 2;   // of its blast
  float explosionScale = 1;  // of its effect; 0 means 1, too
  float knockBackDistance = 2, knockBackDuration = 0.3f;
  Ref<Node> explosionVFX, impactVfxPrefab;
  Ref<Node> visual;         // turns as it rolls
  float rotateSpeed = 360;  // degrees a second
  FIELDS(KaBoneRollingBoom, moveSpeed, exploreRadius, explosionScale, knockBackDistance, knockBackDuration,
         explosionVFX, impactVfxPrefab, visual, rotateSpeed)
  METHODS(KaBoneRollingBoom, Explore)

  Ref<BaseMonster> monster;
  float _damage = 0, timeCounter = 0;
  bool isExplored = false;
};

}  // namespace Varnholt
