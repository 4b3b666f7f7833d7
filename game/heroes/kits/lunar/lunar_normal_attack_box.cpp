#include "game/heroes/kits/lunar/lunar_normal_attack_box.h"

#include "game/combat/character/base_character_controller.h"

namespace Varnholt {

void LunarNormalAttackBox::SetDataSprout(bool hasEffect) {
  isUnlockSprout = true;
  hasSproutEffect = hasEffect;
  SetData(rateDmg, owner.Get(), hasEffect ? dataBurn : nullptr);
}

void LunarNormalAttackBox::SetLockSprout() {
  isUnlockSprout = hasSproutEffect = false;
  SetData(rateDmg, owner.Get(), nullptr);
}

/// The next shot may be that of another Lunar, who has learned less: one out of a cage.
void LunarNormalAttackBox::OnDisable() {
  ArrowAttackBox::OnDisable();
  isUnlockSprout = hasSproutEffect = isCalculateTarget = false;
}

void LunarNormalAttackBox::OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) {
  const bool hasRoots = isUnlockSprout && hasSproutEffect && sproutAttackData;  // the hit ends its flight
  ArrowAttackBox::OnHitTarget(dmgAble, contactPoint, isSkill);
  Node* target = dmgAble.Transform();
  if (hasRoots && target && owner) sproutAttackData->ApplyEffect(*target, *owner, nullptr, nullptr);
}

}  // namespace Varnholt
