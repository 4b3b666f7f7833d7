/*
 * Puts a lock effect on whoever the mythic puddle touches. Interact adds it at the first contact,
 * and leaving or being destroyed takes it away.
 */
#include "game/heroes/kits/lunar/lunar_poison_puddle.h"

#include "engine/physics/collider.h"

namespace Varnholt {

void LunarPoisonPuddle::Interact(IDamageable& dmgAble) {
  PoisonPuddle::Interact(dmgAble);
  if (isUnlockMythic && !dictLockVFX.Contains(&dmgAble)) Lock(dmgAble);
}

void LunarPoisonPuddle::Lock(IDamageable& dmgAble) {
  dictLockVFX[&dmgAble] = poisionLockVFX ? Copy(poisionLockVFX, dmgAble.Transform()) : nullptr;
  dmgAble.AddDestroyListener(this, &LunarPoisonPuddle::ForgetDead);
}

void LunarPoisonPuddle::OnContactExit(Collider& other) {
  PoisonPuddle::OnContactExit(other);
  RemoveLock(other.Get<IDamageable>());
}

void LunarPoisonPuddle::RemoveLock(IDamageable* dmgAble) {
  // Only the effect goes. The key stays after an exit, so somebody who comes back gets no second
  // lock; ForgetDead drops the key as well.
  if (Ref<Node>* lock = dictLockVFX.Find(dmgAble)) Destroy(*lock);
}

/// Its next life may bring it here again.
void LunarPoisonPuddle::ForgetDead(IDamageable* dmgAble) {
  RemoveLock(dmgAble);
  dictLockVFX.Remove(dmgAble);
}

void LunarPoisonPuddle::OnDestroy() {
  PoisonPuddle::OnDestroy();
  for (const auto& [dmgAble, lock] : dictLockVFX) Destroy(lock);
}

}  // namespace Varnholt
