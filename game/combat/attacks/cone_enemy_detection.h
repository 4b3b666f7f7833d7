#pragma once
#include "engine/physics/collider.h"
#include "game/combat/character/damageable.h"

namespace Varnholt {

/// Finds the enemies in a slice of a ring before its object.
class ConeEnemyDetection : public Component {
public:
  /// Each once for every volume that it has there.
  std::vector<IDamageable*> DetectEnemiesInCone();

  void OnFrame() override;

  float coneAngle = 45;  // degrees to each side
  float detectionRange = 10, innerDetectionRange = 5;
  LayerMask enemyLayer;
  std::vector<Ref<Node>> enemiesInCone;  // at the last detection

private:
  bool IsInCone(const Collider& volume) const;

  FIELDS(ConeEnemyDetection, coneAngle, detectionRange, innerDetectionRange, enemyLayer)
};

/// For trying out sizes: logs in every frame what stands in a slice of a ring before its object.
class DamageSector : public Component {
public:
  void OnFrame() override;

  float outerRadius = 5, innerRadiusFactor = 0.5f;
  float angle = 60;  // degrees from edge to edge
  LayerMask detectionLayer;

private:
  FIELDS(DamageSector, outerRadius, innerRadiusFactor, angle, detectionLayer)
};

}  // namespace Varnholt
