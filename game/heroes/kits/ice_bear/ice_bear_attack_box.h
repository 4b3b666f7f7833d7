#pragma once
#include "game/combat/attacks/attack_box.h"

namespace Varnholt {

class BaseMonster;
struct SkillData;

/// What the bear's paws sweep over. It hits while ice force lasts, and then some of the monsters freeze.
class IceBearAttackBox : public AttackBox {
public:
  bool hasSignature = false;  // it slows them too

  using AttackBox::SetData;
  /// The row of ice force while that lasts, else none.
  void SetData(const SkillData* activeSkill) { activeSkillData = activeSkill; }

protected:
  void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) override;

private:
  Routine IESlowMonster(Ref<BaseMonster> monster);

  float duration = 2, multiplier = 0.6f;  // of the slowness: seconds, and the factor on pace
  FIELDS(IceBearAttackBox, duration, multiplier)

  const SkillData* activeSkillData = nullptr;
};

}  // namespace Varnholt
