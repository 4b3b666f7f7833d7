#pragma once
#include "game/bosses/melee_boss.h"

namespace Varnholt {

class DancingBoneBossAnimationController;
class DancingBoneSummon;
class DancingDancingDancing;

/// Dances with an escort. Nothing gets through to it while it runs, and its escort falls with it.
class DancingBoneBoss : public MeleeBoss {
public:
  DancingBoneBossAnimationController& Clips() const;

  void PlaySummonAnim() override;
  void TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                  bool deadKnockBack = false, DamageData damageData = {}) override;
  void Dead(DeathType deathType = DeathType::Normal) override;

  void OnEnable() override;
  void OnFrame() override;

private:
  Ref<DancingDancingDancing> dancingDancingSkill;
  Ref<DancingBoneSummon> summonSkill;
  FIELDS(DancingBoneBoss, dancingDancingSkill, summonSkill)
};

/// Of the boss whose skill it is.
DancingBoneBossAnimationController& DancerClipsOf(const BaseMonster& boss);

}  // namespace Varnholt
