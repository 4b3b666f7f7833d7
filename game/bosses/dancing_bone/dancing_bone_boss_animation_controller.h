/*
 * Gives the boss's skills a method for each move, so that they needn't know the names of the
 * clips. Moves with a start and a loop go through PlayStartSkillAnimation, single clips through
 * PlayAnimation, whose override applies the play speed. That speed stays until it is set again or
 * the object is reset for reuse.
 */
#pragma once
#include "game/monsters/animation/instanced_animation_controller.h"

namespace Varnholt {

/// Where two clips belong together, the second follows the first.
class DancingBoneBossAnimationController : public InstancedAnimationController {
public:
  // These give the length of the clip.
  float PlayDancingSummonAnim() { return PlayAnimation(dancingSummon); }
  // Gives the length of the start clip alone, without the loop that follows.
  float PlayDancingBuff();
  float PlayDancingBuffEnd() { return PlayAnimation(dancingBuffEnd); }
  // The loop fills what is left of the charging time, until PlayPowerStrikeAnim plays the blow.
  void PlayPowerStrikeCharge() { PlayStartSkillAnimation(powerStrike_Charge_Start, powerStrike_Charge_Loop); }
  void PlayPowerStrikeAnim() { PlayAnimation(powerStrike_Attack); }
  void PlayRunAttackCharge() { PlayStartSkillAnimation(run_charge_start, run_charge_loop); }
  void PlayRunAttack() { PlayStartSkillAnimation(run_start, run_loop); }
  /// Of all that plays from now on: 1 is as authored.
  void SetPlaySpeed(float speed) { playSpeed = speed; }

  float PlayAnimation(const std::string& animationName) override;
  void ResetForReuse() override;

private:
  std::string dancingSummon = "Summon";
  std::string powerStrike_Charge_Start = "SlamStart", powerStrike_Charge_Loop = "SlamHold", powerStrike_Attack = "Slam";
  std::string run_charge_start = "RunTell", run_charge_loop = "RunReady", run_start = "RunOff", run_loop = "Twirl";
  std::string dancingBuff = "DanceStart", dancingBuffLoop = "Dance", dancingBuffEnd = "Bow";
  FIELDS(DancingBoneBossAnimationController, dancingSummon, powerStrike_Charge_Start, powerStrike_Charge_Loop,
         powerStrike_Attack, run_charge_start, run_charge_loop, run_start, run_loop, dancingBuff, dancingBuffLoop,
         dancingBuffEnd)

  float playSpeed = 1;
};

}  // namespace Varnholt
