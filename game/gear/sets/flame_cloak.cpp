/*
 * Lays a burning area around the hero and hangs a mark on each target that it touches. In each
 * frame all marks count as stale until Interact renews them, and those still stale after the
 * base's frame are removed.
 */
#include "game/gear/sets/flame_cloak.h"

#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void FlameCloak::Activate() {
  AuraEffect::Activate();
  auto& flames = *Surround(*auraBox->node).Get<FlameCloakAttackBox>();
  flames.SetData(damagePerSec, owner.Get(), interval);
  flames.onInteract = Sounding();
}

// ---- the flames

void FlameCloakAttackBox::SetData(float rate, BaseCharacterController* character, float tickInterval) {
  ContinuousAttackBox::SetData(rate, character, tickInterval);
  damageData.isDamageOverTime = true;
}

bool FlameCloakAttackBox::CheckHitCondition(Collider& other, IDamageable*& dmgAble) {
  return ContinuousAttackBox::CheckHitCondition(other, dmgAble) && other.Get<BaseCharacterController>();
}

void FlameCloakAttackBox::OnFrame() {
  for (auto& [target, mark] : dictLockVFX) mark.isInside = false;
  ContinuousAttackBox::OnFrame();
  // Goes backwards, so removing an entry doesn't shift those still to be visited.
  for (size_t i = dictLockVFX.Size(); i-- > 0;) {
    const auto [target, mark] = dictLockVFX.At(i);
    if (mark.isInside) continue;
    Destroy(mark.vfx);
    dictLockVFX.Remove(target);
  }
}

void FlameCloakAttackBox::Interact(IDamageable& dmgAble) {
  ContinuousAttackBox::Interact(dmgAble);
  Mark& mark = dictLockVFX[&dmgAble];
  // Without a transform there is nothing to hang the mark on, so it is tried again at the next
  // Interact.
  if (!mark.vfx && dmgAble.Transform()) mark.vfx = Copy(poisionLockVFX, dmgAble.Transform());
  mark.isInside = true;
}

// The marks hang on the targets and not on the area, so they have to be destroyed here.
void FlameCloakAttackBox::OnDisable() {
  ContinuousAttackBox::OnDisable();
  for (const auto& [target, mark] : dictLockVFX) Destroy(mark.vfx);
  dictLockVFX.Clear();
}

}  // namespace Varnholt
