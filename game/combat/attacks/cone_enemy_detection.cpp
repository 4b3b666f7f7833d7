/*
 * Finds what stands before an object by overlapping a sphere and then sorting the volumes by
 * distance and angle. ConeEnemyDetection keeps the nodes in enemiesInCone and returns those that
 * can be damaged, while DamageSector only logs. Neither carries results over from one search to
 * the next.
 */
#include "game/combat/attacks/cone_enemy_detection.h"

#include "engine/input/keys.h"
#include "engine/physics/physics.h"

namespace Varnholt {

std::vector<IDamageable*> ConeEnemyDetection::DetectEnemiesInCone() {
  enemiesInCone.clear();
  std::vector<IDamageable*> targets;
  for (Collider* near : OverlapSphere(node->Position(), detectionRange, enemyLayer)) {
    if (!IsInCone(*near) || glm::length(Flat(near->node->Position() - node->Position())) < innerDetectionRange)
      continue;
    enemiesInCone.push_back(near->node);
    if (auto* target = near->Get<IDamageable>()) targets.push_back(target);
  }
  Log("Enemy: " + std::to_string(enemiesInCone.size()));
  return targets;
}

/// With its middle, or reaching over an edge.
bool ConeEnemyDetection::IsInCone(const Collider& volume) const {
  // Catches a wide body whose middle is outside: at 50 degrees it fails the test against 45, but
  // counts if the ray along the edge hits it within detectionRange.
  auto crossesEdge = [&](float degrees) {
    return Raycast(volume, {node->Position(), TurnAbout(up, degrees) * node->Forward()}, detectionRange).has_value();
  };
  return DegreesBetween(node->Forward(), volume.node->Position() - node->Position()) <= coneAngle ||
         crossesEdge(-coneAngle) || crossesEdge(coneAngle);
}

void ConeEnemyDetection::OnFrame() {
  if (WasKeyPressed(Key::A)) DetectEnemiesInCone();
}

void DamageSector::OnFrame() {
  for (Collider* near : OverlapSphere(node->Position(), outerRadius, detectionLayer)) {
    Vec3 way = near->node->Position() - node->Position();
    float distance = glm::length(way);
    // By default a distance of 2.5 is still outside the ring and 5 is in it. The outer bound is
    // tested too, since the sphere also finds volumes that reach in from beyond it.
    bool isInRing = distance > outerRadius * innerRadiusFactor && distance <= outerRadius;
    if (isInRing && DegreesBetween(node->Forward(), way) <= angle / 2) Log("Detected in Area 2: " + near->node->name);
  }
}

}  // namespace Varnholt
