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

void LunarNormalAttackBox::OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) {
  ArrowAttackBox::OnHitTarget(dmgAble, contactPoint, isSkill);
  Node* target = dmgAble.Transform();
  if (isUnlockSprout && hasSproutEffect && sproutAttackData && target && owner)
    sproutAttackData->ApplyEffect(*target, *owner, nullptr, nullptr);
}

}  // namespace Varnholt
