/*
 * Finds what can be damaged inside a sphere or a box: both checks run the engine's overlap query
 * and pass its colliders through one filter, which drops those without an IDamageable and leaves
 * repeats for the caller to handle.
 */
#include "game/monsters/skills/collider_utils.h"

#include "engine/physics/physics.h"

namespace Varnholt::ColliderUtils {

static std::vector<Ref<IDamageable>> DamageablesOf(std::span<Collider* const> colliders) {
  std::vector<Ref<IDamageable>> found;
  for (Collider* collider : colliders)
    if (auto* damageable = collider->Get<IDamageable>()) found.emplace_back(damageable);
  return found;
}

std::vector<Ref<IDamageable>> SphereCheck(Vec3 center, float radius, LayerMask layerMask) {
  return DamageablesOf(OverlapSphere(center, radius, layerMask));
}

std::vector<Ref<IDamageable>> BoxCheck(Vec3 boxCenter, Vec3 halfExtents, Quat orientation, LayerMask layerMask) {
  return DamageablesOf(OverlapBox(boxCenter, halfExtents, orientation, layerMask));
}

}  // namespace Varnholt::ColliderUtils
