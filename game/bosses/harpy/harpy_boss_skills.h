/// What the harpy boss casts, three times at each use, at whoever is nearest then.
#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class ArrowAttackBox;
class HarpyBoss;
class RainParticleController;

class HarpyBossSkill : public Base4PhaseMonsterSkill {
public:
  void OnWake() override;
  void OnFrame() override;

protected:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  void PutAway() override;
  virtual Routine Casts() = 0;
  /// False when nobody lives.
  bool Aim();
  void End();

  Ref<HarpyBoss> boss;
  Vec3 targetAttack{0};
  float delayChangeToChargeLoop = 1;  // seconds that each cast is announced
  int maxCountAttack = 3;

private:
  FIELDS(HarpyBossSkill, delayChangeToChargeLoop, maxCountAttack)

  bool isCharging = false;
};

/// Three tornadoes side by side.
class HarpyBossDustTornado : public HarpyBossSkill {
public:
  void SetData(const SkillData& data) override;

protected:
  void PutAway() override;

private:
  void ChargingPhase() override;
  Routine Casts() override;
  void ShowWays();
  void HideWays();
  void Throw();
  /// From left to right.
  std::array<Quat, 3> Ways() const;

  Ref<ArrowAttackBox> attackbox;
  float disRo = 60;               // degrees between two
  float radius = 1, length = 10;  // metres
  FIELDS(HarpyBossDustTornado, attackbox, disRo, radius, length)

  Quat roTarget{1, 0, 0, 0};
  std::vector<Ref<AOEIndicator>> aoeIndicators;
};

/// Feathers on a place that grows from one rain to the next.
class HarpyBossFeatherRain : public HarpyBossSkill {
public:
  void UseSkill() override;

protected:
  void PutAway() override;

private:
  void ChargingPhase() override;
  Routine Casts() override;
  void Rain(float scale);

  Ref<RainParticleController> prefabsUltimateArrow;
  Ref<Node> vfxFeather;                 // an inactive child
  float radius = 3, radiusDefault = 3;  // metres
  FIELDS(HarpyBossFeatherRain, prefabsUltimateArrow, vfxFeather, radius, radiusDefault)
};

}  // namespace Varnholt
