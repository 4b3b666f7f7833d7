#pragma once
#include "engine/data/curve.h"
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseMonster;

/// A shell that falls on a place on the ground, twice as fast as it rises, and hurts only there.
class KaboneCannonBall : public Component {
public:
  struct Load {
    float radius = 0, damage = 0;
  };
  /// It is gone after `destroyTime` seconds, whether it has burst or not.
  void Init(BaseMonster& owner, Vec3 facing, Vec3 target, float flightTime, Load load, float destroyTime);

  void OnFrame() override;
  void OnContactEnter(Collider& other) override;

private:
  Ref<Node> explodeVfxPrefab;  // of a blast of 1 m
  LayerMask heroLayer;
  float maxJumpHeight = 2;
  float fallingMultiplier = 2;
  Curve easeType{{{0, 0}, {1, 1}}};  // its way by the time
  FIELDS(KaboneCannonBall, explodeVfxPrefab, heroLayer, maxJumpHeight, fallingMultiplier, easeType)

  Ref<BaseMonster> owner;
  Load load;
  bool _isMoving = false;
  Vec3 startPos{0}, endPos{0};
  float jumpDuration = 1, elapsedTime = 0;
};

}  // namespace Varnholt
