/*
 * Gives each target that enters its own damage routine, so that its hits are timed from its own
 * entry. OnContactEnter stores an entry in _dictVfxs and starts IEDamage; leaving only marks the
 * entry, and the routine removes it later. OnFrame drops the dead and lets out those for whom no
 * exit contact comes.
 */
#include "game/combat/attacks/damaging_zone.h"

#include "engine/time/clock.h"

namespace Varnholt {

void DamagingZone::OnContactEnter(Collider& other) {
  IDamageable* target = nullptr;
  if (!CheckHitCondition(other, target)) return;
  // Coming back before the entry is gone continues the running routine, so it brings no extra hit
  // at once.
  if (Inside* known = _dictVfxs.Find(target)) {
    known->outOfCollider = false, known->body = Touched(other);
    return;
  }
  _dictVfxs[target] = {{.vfx = NewImpactVfx(other)}, Touched(other)};
  // The entry must exist first, because IEDamage looks it up to play the effect. It is looked up
  // again below, as it may be gone by then.
  const RoutineHandle hits = StartRoutine(IEDamage(target));
  if (Inside* inside = _dictVfxs.Find(target)) inside->routine = hits;
  OnEntered(*target);
}

Ref<Particles> DamagingZone::NewImpactVfx(const Collider& body) const {
  if (!impactVfxPrefab) return nullptr;
  return Copy(*impactVfxPrefab, body.ClosestPoint(node->Position()), node->Rotation(), body.node)->Get<Particles>();
}

void DamagingZone::OnContactExit(Collider& other) {
  if (IDamageable* target = other.Get<IDamageable>()) LetOut(target);
}

void DamagingZone::LetOut(const Ref<IDamageable>& target) {
  Inside* inside = _dictVfxs.Find(target);
  if (!inside) return;
  inside->outOfCollider = true;
  if (target) OnLeft(*target);
}

Routine DamagingZone::IEDamage(Ref<IDamageable> target) {
  int left = outOfColliderFrame;
  for (double next = Time::Game();;) {
    Hurt(*target);
    if (const Inside* inside = _dictVfxs.Find(target); inside && inside->vfx) inside->vfx->Play();
    next += interval;  // by the clock: what each wait lasts too long would add up
    co_await Seconds(float(next - Time::Game()));
    const Inside* inside = _dictVfxs.Find(target);
    const bool isThere = inside && target && !target->IsDead() && inside->body.IsStillOn();
    // With outOfColliderFrame 1 the first check after leaving ends it without another hit; with 3
    // the count goes 2, 1, 0 and two more hits fall. A dead target or a lost body ends it at this
    // check, whatever the count.
    if (isThere && (!inside->outOfCollider || --left > 0)) continue;
    RemoveVfx(target);
    co_return;
  }
}

void DamagingZone::OnFrame() {
  // Walks a copy, because RemoveVfx takes entries out of the original.
  for (const auto& [target, inside] : Map(_dictVfxs)) {
    if (!target || target->IsDead())
      RemoveVfx(target);
    else if (inside.outOfCollider)
      continue;
    else if (!inside.body.IsStillOn() || !Get<Collider>()->IsActive())  // nobody hears it leave
      LetOut(target);
    else if (onInteract)
      onInteract(target.Get());
  }
}

void DamagingZone::RemoveVfx(const Ref<IDamageable>& target) {
  const Inside* inside = _dictVfxs.Find(target);
  if (!inside) return;
  if (inside->vfx) Destroy(inside->vfx->node);
  inside->routine.Stop();
  _dictVfxs.Remove(target);
}

void DamagingZone::OnDisable() {
  for (const auto& [target, inside] : Map(_dictVfxs)) {
    RemoveVfx(target);
    if (target) OnLeft(*target);
  }
}

}  // namespace Varnholt
