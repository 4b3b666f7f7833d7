#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class ArrowAttackBox;

/// One shot, at the place where the nearest hero stood when the monster took aim.
class Base4PhaseMonsterProjectileSkill : public Base4PhaseMonsterSkill {
public:
  void SetData(const SkillData& data) override;

protected:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  virtual void SpawnAvengeArrow(Vec3 direction, float rate, float speed);

  std::string chargeAnimation, shootAnimation;
  Ref<ArrowAttackBox> projectilePrefab;
  Ref<Node> rootProjectile;  // where it leaves
  float attackProjectileSpeed = 10;
  float length = 0, radius = 0;  // of the mark
  bool isShowIndicatorWhenCharging = true;
  float rateDmg = 0;
  Vec3 targetAttack{0};

private:
  FIELDS(Base4PhaseMonsterProjectileSkill, chargeAnimation, shootAnimation, projectilePrefab, rootProjectile,
         attackProjectileSpeed, length, radius, isShowIndicatorWhenCharging, rateDmg)
};

}  // namespace Varnholt
