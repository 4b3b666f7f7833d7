/*
 * Gives the skills of the boss and his executors one call for each pose, so that they needn't know
 * any clip names. Single clips go through `PlayAnimation`. Poses that must last go through
 * `PlayStartSkillAnimation`, with a clip to begin with and another to go on in. The names are
 * fields, so data can replace them without a change to the skills.
 */
#pragma once
#include "game/monsters/animation/plain_drivers.h"

namespace Varnholt {

/// The CrossBone and its executors: whoever aims holds that pose until the shot.
class CrossBoneBossAnimatorController : public InstancedAnimationControllerRanged {
public:
  void PlayChargeShootLoop() { PlayAnimation(charge_shoot_loop); }
  void PlayAvengerShootAttack() { PlayAnimation(avenger_shoot_attack); }
  // The second clip holds the aim until another call takes over, as `PlayChargeShootUpEnd` does
  // for the shot.
  void PlayChargeShootUpStart() { PlayStartSkillAnimation(chargeShootUpStart, chargeShootUpLoop); }
  void PlayChargeShootUpEnd();
  void PlaySummon() { PlayAnimation(summonAnimation); }
  void PlayDashStart() { PlayAnimation(dash_start); }
  void PlayPowerStrikeCharge() { PlayStartSkillAnimation(powerStrike_Charge_Start, powerStrike_Charge_Loop); }
  void PlayPowerStrikeAnim() { PlayAnimation(powerStrike_Attack); }
  void PlayRunAttackCharge() { PlayStartSkillAnimation(run_charge_start, run_charge_loop); }
  void PlayRunAttack() { PlayStartSkillAnimation(run_start, run_loop); }

private:
  std::string charge_shoot_loop = "Aim", avenger_shoot_attack = "LongShot";
  std::string chargeShootUpStart = "AimUp", chargeShootUpLoop = "AimUpLoop", chargeShootUpAtk = "ShootUp";
  std::string summonAnimation = "Summon", dash_start = "Dash";
  std::string powerStrike_Charge_Start, powerStrike_Charge_Loop, powerStrike_Attack;
  std::string run_charge_start, run_charge_loop, run_start, run_loop;
  FIELDS(CrossBoneBossAnimatorController, charge_shoot_loop, avenger_shoot_attack, chargeShootUpStart,
         chargeShootUpLoop, chargeShootUpAtk, summonAnimation, dash_start, powerStrike_Charge_Start,
         powerStrike_Charge_Loop, powerStrike_Attack, run_charge_start, run_charge_loop, run_start, run_loop)
};

}  // namespace Varnholt
