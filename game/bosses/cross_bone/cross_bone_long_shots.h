/// Bolts that fly as far as their mark reaches, through everybody on it.
#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class ArrowAttackBox;
class CrossBone;
class CrossBoneBossAnimatorController;

/// Aims at the nearest hero, and shoots at where he stood then.
class CrossBoneLongShot : public Base4PhaseMonsterSkill {
public:
  using Base4PhaseMonsterSkill::Configure;
  /// Also "rateDmg".
  void Configure(const Value& params) override;
  void Configure(const BaseSkillConfig_New& config) override;

  void OnDestroy() override { RemoveIndicator(); }

protected:
  CrossBone& Shooter() const;
  CrossBoneBossAnimatorController& Animator() const;
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  virtual void Shoot();

  float length = 10, radius = 0.6f;  // of the mark; `radius` is half its width
  float rateDmg = 0;
  float attackProjectileSpeed = 20;
  Ref<ArrowAttackBox> projectilePrefab;
  Vec3 targetAttack{0}, attackDir{0};

private:
  FIELDS(CrossBoneLongShot, length, radius, rateDmg, attackProjectileSpeed, projectilePrefab)
};

/// That of the boss and of each executor, who shoot together.
class CrossBoneExecutorAttackSkill : public CrossBoneLongShot {
public:
  using CrossBoneLongShot::Configure;
  /// Also "chargeTime".
  void Configure(const Value& params) override;
  void SetDataFromCrossBoneBoss(float rateDamage, float projectileRange, float damageRadius, float speed);
  /// Gives another one the same.
  void PassDataTo(CrossBoneExecutorAttackSkill& other) const;

private:
  void EnterSkillPhase() override;
  void Shoot() override;

  FIELDS(CrossBoneExecutorAttackSkill)
};

/// The one after a dash: turned to the place that it aims at, whoever pushes it.
class CrossBoneBossAvengeShot : public CrossBoneLongShot {
public:
  void ResetForReuse() override { CrossBoneLongShot::ResetForReuse(), isCharging = false; }
  void OnFrame() override;

private:
  void ChargingPhase() override;
  void CastAttackPhase() override;
  void PutAway() override;

  FIELDS(CrossBoneBossAvengeShot)

  bool isCharging = false;
};

}  // namespace Varnholt
