#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class BaseVFXIndicator;
class ConeEnemyDetection;

/// Rears up, and breaks the ground in a slice before it.
class RhinoBossHoofStomp : public Base4PhaseMonsterSkill {
public:
  void SetData(const SkillData& data) override;
  void OnDisable() override { ToggleIndicators(false); }

protected:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  void PutAway() override;

private:
  void ToggleIndicators(bool isOn);

  std::vector<Ref<BaseVFXIndicator>> indicatorVFX;  // on inactive children
  Ref<Node> stompVfxPrefab;
  Ref<ConeEnemyDetection> coneEnemyDetection;
  Ref<Node> slowVfxPrefab;
  FIELDS(RhinoBossHoofStomp, indicatorVFX, stompVfxPrefab, coneEnemyDetection, slowVfxPrefab)

  float _rateDmg = 0;
};

}  // namespace Varnholt
