/// Who can be hit within a volume: each once for every collider of theirs in it.
#pragma once
#include "game/combat/character/damageable.h"

namespace Varnholt::ColliderUtils {

std::vector<Ref<IDamageable>> SphereCheck(Vec3 center, float radius, LayerMask layerMask);
std::vector<Ref<IDamageable>> BoxCheck(Vec3 boxCenter, Vec3 halfExtents, Quat orientation, LayerMask layerMask);

}  // namespace Varnholt::ColliderUtils
