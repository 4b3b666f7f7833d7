/// What skills, traps and towers ask about their surroundings.
#pragma once
#include "engine/physics/physics.h"
#include "game/core/names.h"

namespace Varnholt::PhysicsHelper {

/// Every volume that touches the sphere.
inline Found<Collider*> SphereCast(Vec3 position, float radius, LayerMask layer) {
  return OverlapSphere(position, radius, layer);
}
/// All that stand before the object, a metre above its feet; nearest first.
std::vector<Node*> CastRay(const Node& originTransform, float range, LayerMask layerMask);

}  // namespace Varnholt::PhysicsHelper
