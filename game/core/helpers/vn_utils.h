#pragma once
#include "engine/navigation/navigation.h"
#include "game/core/names.h"

namespace Varnholt::VNUtils {

void ChangeTagRecursively(Node& obj, Tag tag);
/// The nearest point to walk on; `pos` itself when there is none within that distance.
inline Vec3 SampleNavMeshPosition(Vec3 pos, float maxDistance) { return NearestGround(pos, maxDistance).value_or(pos); }

}  // namespace Varnholt::VNUtils
