#pragma once
#include "game/combat/projectiles/rain_particle_controller.h"
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class CrossBoneBossAnimatorController;

/// Three rains of arrows, each onto the place where the squad stood when he raised his bow.
class CrossBoneRainArrow : public Base4PhaseMonsterSkill {
public:
  using Base4PhaseMonsterSkill::Configure;
  /// Also "rateDmg" and "chargeTime".
  void Configure(const Value& params) override;
  void Configure(const BaseSkillConfig_New& config) override;

  void ResetForReuse() override { Base4PhaseMonsterSkill::ResetForReuse(), Forget(); }
  void OnFrame() override;

private:
  CrossBoneBossAnimatorController& Animator() const;
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  void PutAway() override;
  const ArrowTurnData& Turn() const;
  void Forget() { numSpawned = 0, isAimming = false; }
  Routine NextRain();

  Ref<RainParticleController> prefabRainArrow;
  float damageRadius = 0.5f;  // around each arrow
  float rateDmg = 0;
  int numRainArrow = 3;
  float intervalBetweenAttack = 2, timeDestroyRainArrow = 6;  // seconds
  std::vector<ArrowTurnData> arrowTurnDatas;                  // one for each rain
  FIELDS(CrossBoneRainArrow, prefabRainArrow, damageRadius, rateDmg, numRainArrow, intervalBetweenAttack,
         timeDestroyRainArrow, arrowTurnDatas)

  int numSpawned = 0;  // in this use
  bool isAimming = false;
  Vec3 currTargetPos{0};
  Ref<RainParticleController> rain;
};

}  // namespace Varnholt
