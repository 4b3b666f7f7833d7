#pragma once
#include "game/monsters/ranged_bone_monster.h"

namespace Varnholt {

class SandwormBossProjectile;
class SandwormGobbleState;
class SandwormWormStep;

/// Never walks: it spits, swallows heroes, and comes up elsewhere.
class SandwormBoss : public RangedBoneMonster {
public:
  Ref<SandwormGobbleState> gobbleState;

  bool CanUseWormStep() const;
  void UseWormStep();
  /// Nothing aims at it or hurts it there.
  void SetUnderground(bool isBelow);

  void TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                  bool deadKnockBack = false, DamageData damageData = {}) override;
  void OnFrame() override;

protected:
  void InitState() override;
  ArrowAttackBox* SpawnArrow(Vec3 direction) override;
  bool PlacesItself() const override { return true; }

private:
  Ref<SandwormWormStep> wormStepSkill;
  Ref<SandwormBossProjectile> sandwormProjectile;
  FIELDS(SandwormBoss, gobbleState, wormStepSkill, sandwormProjectile)
};

}  // namespace Varnholt
