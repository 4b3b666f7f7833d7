#pragma once
#include "game/bosses/melee_boss.h"

namespace Varnholt {

class SandBladerAnimatorController;
class SandBladerShieldBlockSkill;
class ShieldBoomerangSkill;

/// What the boss forgets between two lives.
struct SandBladerBossLife {
protected:
  bool _isUsingShieldBlock = false, _isUsingShieldBoomerang = false;  // comes next, before anything of its chain
  bool _isThrowingShield = false;                                     // the shield is away
};

/// Fights with a shield that it throws, raises, and runs behind. Hits neither stagger nor push it.
class SandBladerBoss : public MeleeBoss, SandBladerBossLife {
public:
  void SetIsUsingShieldBoomerang(bool isNext) { _isUsingShieldBoomerang = isNext; }
  void SetThrowingShield(bool isAway) { _isThrowingShield = isAway; }
  bool IsThrowingShield() const { return _isThrowingShield; }
  SandBladerAnimatorController& AnimatorControl() const;

  void TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                  bool deadKnockBack = false, DamageData damageData = {}) override;
  void GetStopHit(IDamageable*, bool) override {}
  void ResetForReuse() override { MeleeBoss::ResetForReuse(), SandBladerBossLife::operator=({}); }
  void OnFrame() override;

private:
  bool UseQueuedSkill();

  Ref<SandBladerShieldBlockSkill> shieldBlockSkill;
  Ref<ShieldBoomerangSkill> shieldBoomerangSkill;
  FIELDS(SandBladerBoss, shieldBlockSkill, shieldBoomerangSkill)
};

SandBladerBoss& SandBladerBossOf(const BaseSimpleMonsterSkill& skill);

}  // namespace Varnholt
