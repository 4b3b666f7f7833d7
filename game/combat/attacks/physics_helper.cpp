/*
 * Casts a ray forward from one unit above an object and returns the node of every collider hit,
 * without filtering out repeats.
 */
#include "game/combat/attacks/physics_helper.h"

namespace Varnholt::PhysicsHelper {

std::vector<Node*> CastRay(const Node& originTransform, float range, LayerMask layerMask) {
  std::vector<Node*> found;
  for (const RayHit& hit : RaycastAll({originTransform.Position() + up, originTransform.Forward()}, range, layerMask))
    found.push_back(hit.collider->node);
  return found;
}

}  // namespace Varnholt::PhysicsHelper
