#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

/// Lunar's own arrow. Now and then one lets roots grow where it hits.
class LunarNormalAttackBox : public ArrowAttackBox {
public:
  // For this flight, once she has learned that.
  void SetDataSprout(bool hasSproutEffect);
  void SetLockSprout();

  void OnDisable() override;

protected:
  void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) override;

private:
  Ref<AttackData> dataBurn, sproutAttackData;  // of an arrow with roots: what its hit does, and the roots
  FIELDS(LunarNormalAttackBox, dataBurn, sproutAttackData)

  bool isUnlockSprout = false, hasSproutEffect = false;
};

}  // namespace Varnholt
