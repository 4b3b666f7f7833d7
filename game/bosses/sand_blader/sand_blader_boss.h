#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

class AttackBox;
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
class SandBladerBoss : public MeleeMonster, SandBladerBossLife {
public:
  void SetIsUsingShieldBoomerang(bool isNext) { _isUsingShieldBoomerang = isNext; }
  void SetThrowingShield(bool isAway) { _isThrowingShield = isAway; }
  bool IsThrowingShield() const { return _isThrowingShield; }
  SandBladerAnimatorController& AnimatorControl() const;

  void LogicOnAttackFrame() override;
  void EndAttackNew() override;
  void TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                  bool deadKnockBack = false, DamageData damageData = {}) override;
  void GetStopHit(IDamageable*, bool) override {}
  void ResetForReuse() override { MeleeMonster::ResetForReuse(), SandBladerBossLife::operator=({}); }
  void OnStart() override;
  void OnFrame() override;

private:
  bool UseQueuedSkill();

  Ref<AttackBox> attackBox;  // on an inactive child
  Ref<SandBladerShieldBlockSkill> shieldBlockSkill;
  Ref<ShieldBoomerangSkill> shieldBoomerangSkill;
  FIELDS(SandBladerBoss, attackBox, shieldBlockSkill, shieldBoomerangSkill)
};

SandBladerBoss& SandBladerBossOf(const BaseSimpleMonsterSkill& skill);

}  // namespace Varnholt
