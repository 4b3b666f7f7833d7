/*
 * Makes an aura flare up by chance and act on what touches it while it shows. A contact passes
 * CheckHitCondition, shows the impact and reaches Touch, where one kind slows and the other hurts
 * and pushes. The owning slime has to set the tag first, since the check compares against it.
 */
#include "game/monsters/slimes/slime_auras.h"

#include "engine/physics/collider.h"
#include "engine/random/random.h"
#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void SlimeAura::TryFlareUp(float chance) {
  // Nothing is rolled while the aura shows, so further hits neither prolong it nor restart its
  // time.
  if (!node->ActiveSelf() && engineRandom.Chance(chance)) node->SetActive(true);
}

void SlimeAura::Interact(IDamageable* dmgAble) {
  if (onInteract) onInteract(dmgAble);
}

bool SlimeAura::CheckHitCondition(Collider& other, IDamageable*& dmgAble) const {
  dmgAble = other.Get<IDamageable>();
  // `dmgAble` is filled in even when the tag doesn't match, so callers have to go by the result
  // and not by the pointer.
  return dmgAble && other.node->tag == tagAttack;
}

void SlimeAura::OnContactEnter(Collider& other) {
  IDamageable* target = nullptr;
  if (!CheckHitCondition(other, target) || target->IsDead()) return;
  VFXPoolManager::SpawnVFXSafe(impactVfxPrefab, other.ClosestPoint(node->Position()), node->Rotation());
  Touch(*target);
}

void AuraSlowTarget::Touch(IDamageable& target) {
  if (auto* slowed = target.Transform()->Get<ISlowable>()) slowed->SlowDown(nullptr, slowDownRate, slowdownTime);
}

void AuraSlimeBurn::Touch(IDamageable& target) {
  target.CheckTakeDamage(dmg, true, false, nullptr);
  if (Node* body = target.Transform()) ApplyKnockback(*body);
}

void AuraSlimeBurn::ApplyKnockback(Node& target) const {
  if (auto* pushed = target.Get<IKnockbackable>())
    pushed->ApplyKnockBack(Normalized(Flat(target.Position() - node->Position())), knockbackDistance,
                           knockbackDuration);
}

}  // namespace Varnholt
