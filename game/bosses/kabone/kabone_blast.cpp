/*
 * Harms units in a sphere around a point, and pushes a unit away from one. `onHit` runs only for a
 * unit that reports the hit as taken.
 */
#include "game/bosses/kabone/kabone_blast.h"

#include "engine/physics/physics.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

void Blast(BaseMonster* owner, Vec3 place, float radius, LayerMask layers, float damage, bool isCrit,
           const std::function<void(IDamageable&)>& onHit) {
  if (!owner || owner->IsDead()) return;
  for (Collider* body : OverlapSphere(place, radius, layers))
    if (auto* unit = body->Get<IDamageable>())
      if (unit->CheckTakeDamage(damage, true, isCrit, owner) && onHit) onHit(*unit);
}

void ThrowBack(const IDamageable& unit, Vec3 from, float distance, float duration) {
  const Node* body = unit.Transform();  // none when that blow has felled it
  // Subtracting `from` makes the push point away from it; a unit without IKnockbackable stays
  // where it is.
  if (auto* pushed = body ? body->Get<IKnockbackable>() : nullptr)
    pushed->ApplyKnockBack(Normalized(Flat(unit.Position() - from)), distance, duration);
}

}  // namespace Varnholt
