#pragma once
#include "engine/events/bound_call.h"
#include "game/monsters/ranged_bone_monster.h"

namespace Varnholt {

/// Fights hand to hand or shoots, with a reach of its own in either mode. Shooting, it still strikes whoever stands too
/// close for that.
class DynamicRangeMonster : public RangedBoneMonster {
public:
  bool IsMelee() const { return isMelee; }
  void SwitchRangeAttack(bool isMelee);
  void HideAttackBox();

  void LogicOnAttackFrame() override;
  void OnFrame() override;

protected:
  void PlayAttackAnimation() override;
  virtual void PlayRangeAttackAnimation();
  ArrowAttackBox* SpawnArrow(Vec3 direction) override;

  BoundCalls onRangeAttacked;      // a shot has left
  BoundCalls onMeleeAttacked;      // a blow has met somebody
  BoundCalls onSwitchRangeAttack;  // in either direction

private:
  bool isMelee = false;
  float meleeModeAttackRange = 0.7f, meleeModeAttackDetect = 5;  // tiles
  float rangeModeAttackRange = 2.2f, rangeModeAttackDetect = 5;
  float projectileMaxDistanceMove = 0;  // metres; 0: as far as the projectile flies by itself
  FIELDS(DynamicRangeMonster, isMelee, meleeModeAttackRange, meleeModeAttackDetect, rangeModeAttackRange,
         rangeModeAttackDetect, projectileMaxDistanceMove, onRangeAttacked, onMeleeAttacked, onSwitchRangeAttack)
  METHODS(DynamicRangeMonster, SwitchRangeAttack, HideAttackBox)
};

}  // namespace Varnholt
