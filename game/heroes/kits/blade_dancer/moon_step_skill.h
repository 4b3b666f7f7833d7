#pragma once
#include "game/heroes/kits/blade_dancer/blade_dancer_skill.h"

namespace Varnholt {

class BladeDanceMoonStepMythic;
class FollowTarget;

/// For a while the dancer evades most blows. With its signature each one evaded throws her blades; at the mythic level
/// she takes her friends along.
class MoonStepSkill : public BladeDancerSkill {
public:
  using BladeDancerSkill::SetData;
  void SetData(float duration, float evasionRate);
  void EnableBuff(float buffAtk, float duration);
  float GetEvasionRate() const { return isActive ? buffEvasion : 0; }
  float GetBuffAttack() const { return 0; }
  bool IsActiveBoomerang() const { return isActive && enableBuff; }

  bool CanUseSkill() override { return IsReadyAndLucky(skillData->rateActiveSkill); }
  /// Ends the one before.
  void UseSkill() override;

  void OnStart() override;
  void OnDestroy() override;

private:
  Routine UseSkillCoroutine();
  void ShareWithTheTeam();
  void EndUsingSkill();

  Ref<Node> activateVfx;
  float buffEvasion = 0, buffDuration = 0;  // until a card says otherwise
  Ref<BladeDanceMoonStepMythic> moonStepMythic;
  float rangeMythic = 3;               // metres
  Ref<FollowTarget> smokeBuffTeamVFX;  // goes where the squad goes
  FIELDS(MoonStepSkill, activateVfx, buffEvasion, buffDuration, moonStepMythic, rangeMythic, smokeBuffTeamVFX)
  METHODS(MoonStepSkill, EndUsingSkill)

  bool enableBuff = false;
  RoutineHandle casting;
  Ref<BladeDanceMoonStepMythic> zone;
};

}  // namespace Varnholt
