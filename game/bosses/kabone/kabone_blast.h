#pragma once
#include "engine/scenes/labels.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseMonster;
class IDamageable;

/// Hurts everybody within `radius`, and tells of each who took the hit. Nobody once whoever laid it has fallen.
void Blast(BaseMonster* owner, Vec3 place, float radius, LayerMask layers, float damage, bool isCrit,
           const std::function<void(IDamageable&)>& onHit = {});
/// Throws it away from there.
void ThrowBack(const IDamageable& unit, Vec3 from, float distance, float duration);

}  // namespace Varnholt
