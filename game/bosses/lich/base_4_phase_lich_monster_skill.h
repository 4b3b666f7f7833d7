#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class BaseVFXIndicator;
class IDamageable;
class LichBossController;
class LichInstancedAnimationController;

/// A spell of the lich boss. While he gathers it the ground shows where it will strike.
class Base4PhaseLichMonsterSkill : public Base4PhaseMonsterSkill {
public:
  using Base4PhaseMonsterSkill::Configure;
  /// Also "rateDmg".
  void Configure(const Value& params) override;

  void OnWake() override;
  void OnDisable() override { HideIndicators(); }

protected:
  using Loop = void (LichInstancedAnimationController::*)();

  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void PutAway() override;
  LichInstancedAnimationController& LichAnim() const;
  /// It warns for as long as it was told before; `time` holds from its next showing.
  void ShowIndicator(BaseVFXIndicator& indicator, float time) const;
  void ShowIndicators() const;
  /// Unless he has died by then.
  Routine PlayLoopAfter(float seconds, Loop loop);
  void Strike(IDamageable& target);

  Ref<LichBossController> lich;
  std::vector<Ref<BaseVFXIndicator>> indicatorVFX;  // on inactive children
  float rateDmg = 0;
  float delayChangeToChargeLoop = 0.15f;  // seconds

private:
  void HideIndicators() const;

  FIELDS(Base4PhaseLichMonsterSkill, indicatorVFX, rateDmg, delayChangeToChargeLoop)
};

}  // namespace Varnholt
