#pragma once
#include "game/combat/attacks/damaging_zone.h"
#include "game/gear/sets/gear_sub_effect.h"

namespace Varnholt {

class BaseHeroController;
class ThornBushAreaAttackDamage;

/// Stings whoever comes near, and for a while those who have left.
class ThornBush : public AuraEffect {
public:
  void SetData(const Value& parameters) override { Read(parameters, {"radius", "interval", "rateDmg"}); }
  void Activate() override;

private:
  float rateDmg = 0.1f;  // times the hero's damage
  int outOfColliderFrame = 3;
  Ref<ThornBushAreaAttackDamage> thornBushAura;
  FIELDS(ThornBush, rateDmg, outOfColliderFrame, thornBushAura)
};

/// Tints those whom it stings, and does less to monsters of higher rank.
class ThornBushAreaAttackDamage : public DamagingZone {
public:
  void SetData(BaseHeroController& owner, float rate, float interval, Tag tagAttack, int outOfColliderFrame);
  void RemoveVfx(const Ref<IDamageable>& target) override;

protected:
  bool CheckHitCondition(Collider& other, IDamageable*& target) const override;
  void Hurt(IDamageable& target) override;

private:
  FIELDS(ThornBushAreaAttackDamage)

  Ref<BaseHeroController> owner;
  float _rateDmg = 0;
  float _orgOwnerDmg = 0;  // for when the owner is gone
  Tag tagAttack;
};

}  // namespace Varnholt
