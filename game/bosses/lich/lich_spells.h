/// What the lich boss casts at the squad.
#pragma once
#include "game/bosses/lich/base_4_phase_lich_monster_skill.h"

namespace Varnholt {

class ConeEnemyDetection;
class PoisonPuddle;

/// Under the squad, where a puddle of poison stays.
class LichPoisonRingSkill : public Base4PhaseLichMonsterSkill {
public:
  void SetData(const SkillData& data) override;

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;

  Ref<PoisonPuddle> poisingRingPrefab;
  float _puddleInterval = 0.5f, _puddleTime = 5;  // seconds
  float _slowdownSpeedMultiplier = 1;
  FIELDS(LichPoisonRingSkill, poisingRingPrefab, _puddleInterval, _puddleTime, _slowdownSpeedMultiplier)
};

/// A scythe of light through a slice of the ring before him.
class LichCalamitousWaveSkill : public Base4PhaseLichMonsterSkill {
public:
  void SetData(const SkillData& data) override;

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  Routine ShowWave();

  Ref<Node> vfx;
  float delaySpawnVFX = 0;  // seconds
  Ref<ConeEnemyDetection> coneEnemyDetection;
  FIELDS(LichCalamitousWaveSkill, vfx, delaySpawnVFX, coneEnemyDetection)
};

/// Three beams. Whoever stands in two of them is hit twice.
class LichChargeAttackSkill : public Base4PhaseLichMonsterSkill {
public:
  void SetData(const SkillData& data) override;

protected:
  void PutAway() override;

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  void ShowBeams(bool isOn) const;
  void HideBeams() { ShowBeams(false); }
  void CheckBeam(const Node& point);

  Ref<Node> rayCenter, rayLeft, rayRight;        // inactive children
  Ref<Node> centerPoint, leftPoint, rightPoint;  // each looks along its beam
  float length = 10, radius = 1;                 // metres; `radius` is half their width
  FIELDS(LichChargeAttackSkill, rayCenter, rayLeft, rayRight, centerPoint, leftPoint, rightPoint, length, radius)
  METHODS(LichChargeAttackSkill, HideBeams)
};

}  // namespace Varnholt
