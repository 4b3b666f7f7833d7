/// The kinds of monsters that only add a few clips of their own.
#pragma once
#include "game/monsters/animation/instanced_animation_controller.h"

namespace Varnholt {

/// Shoots, and strikes.
class InstancedAnimationControllerRanged : public InstancedAnimationController {
public:
  // Both override methods of the base, so code that knows only an InstancedAnimationController
  // reaches these clips too.
  float PlayAttackRangedAnimation() override { return PlayAnimation(rangedAttackClip); }
  float PlayAttackMeleeAnimation() override { return PlayAnimation(meleeAttackClip); }

private:
  std::string rangedAttackClip = "RangeAttack", meleeAttackClip = "MeleeAttack";
  FIELDS(InstancedAnimationControllerRanged, rangedAttackClip, meleeAttackClip)
};

/// Gathers strength, then charges.
class FootManInstancedAnimationController : public InstancedAnimationController {
public:
  // The steps follow one another as StartPowerUp, PowerUpLoop, ChargeLoop and PowerUpEnd. Only the
  // last gives its length; the caller decides how long the others go on.
  void PlayStartCharge() override { PlayAnimation(startPowerUp); }
  void PlayStartChargeLoop() override { PlayAnimation(powerUpLoop); }
  void PlayDashLoop() override { PlayAnimation(chargeLoop); }
  float PlayDashEnd() override { return PlayAnimation(powerUpEnd); }
  // Clears the flag and nothing else: no clip is played or stopped.
  void EndAttack() { isCharge = false; }
  // Without clearing the flag, a monster reused after dying in mid-charge would start its next
  // life as if it were still charging.
  void ResetForReuse() override { EndAttack(), InstancedAnimationController::ResetForReuse(); }
  // Replaces the base's OnStart without calling it, so a step added there doesn't reach this
  // class.
  void OnStart() override {}

  // For others to set; this class only clears it. It is state of the moment, and so isn't among
  // the FIELDS, unlike the two durations below.
  bool isCharge = false;
  // The methods here don't read these, as they leave the timing to whoever plays the clips.
  float powerUptime = 2, chargeTime = 3;  // seconds

private:
  std::string startPowerUp = "StartPowerUp", powerUpLoop = "PowerUpLoop", powerUpEnd = "PowerUpEnd",
              chargeLoop = "ChargeLoop";
  FIELDS(FootManInstancedAnimationController, startPowerUp, powerUpLoop, powerUpEnd, chargeLoop, powerUptime,
         chargeTime)
};

/// The beast in the chest.
class OctopusMimicInstancedAnimationController : public InstancedAnimationController {
public:
  // Both give the clip's length, so a caller can wait until the beast is out or its attack is
  // over.
  float PlayShowUpAnimation() { return PlayAnimation(showUpClip); }
  float PlayAttackSpecialAnimation() { return PlayAnimation(attackSpecial); }

private:
  std::string showUpClip = "ShowUp", attackSpecial = "AttackSpecial";
  FIELDS(OctopusMimicInstancedAnimationController, showUpClip, attackSpecial)
};

/// The chest around it, which has no idle clip.
class TreasureInstancedAnimationController : public InstancedAnimationController {
public:
  void PlayHideAnimation() { PlayAnimation(hideClip); }
  float PlayShowItemAnimation() { return PlayAnimation(showItemClip); }
  // Code that sends a monster back to idling would otherwise ask for a clip the chest lacks. The
  // clip in play is left as it is.
  void PlayIdleAnimation() override {}

private:
  std::string hideClip = "Hide", showItemClip = "ShowItem";
  FIELDS(TreasureInstancedAnimationController, hideClip, showItemClip)
};

/// Throws its shield, and catches it again.
class SandBladerInstancedAnimationController : public InstancedAnimationController {
public:
  // Gives its length, after which a caller can go over to the loop. Loop and end give none, since
  // how long the shield is away isn't known here.
  float PlayShieldBoomerangStart() { return PlayAnimation(startShieldBoomerangClip); }
  void PlayShieldBoomerangLoop() { PlayAnimation(loopShieldBoomerangClip); }
  void PlayShieldBoomerangEnd() { PlayAnimation(endShieldBoomerangClip); }

private:
  std::string startShieldBoomerangClip = "StartShieldBoomerang", loopShieldBoomerangClip = "LoopShieldBoomerang",
              endShieldBoomerangClip = "EndShieldBoomerang";
  FIELDS(SandBladerInstancedAnimationController, startShieldBoomerangClip, loopShieldBoomerangClip,
         endShieldBoomerangClip)
};

// Behaves just as its base does, and is only a type of its own.
class SandwormAnimationController : public InstancedAnimationController {
  FIELDS(SandwormAnimationController)
};

/// Sleeps on until it is woken.
class CrabInstancedAnimationController : public InstancedAnimationController {
public:
  void PlaySleepAnimation() { PlayAnimation(sleepClip); }
  float PlayWakeUpAnimation() { return PlayAnimation(wakeUpClip); }
  // Compares the clip in play with the name, so there is no flag to clear: it turns false once
  // another clip is current.
  bool IsWakingUp() const { return CurrentClip() == wakeUpClip; }
  // The base's OnStart is left out, so nothing in it can change the clip of a sleeping crab.
  void OnStart() override {}

private:
  std::string sleepClip = "Sleep", wakeUpClip = "WakeUp";
  FIELDS(CrabInstancedAnimationController, sleepClip, wakeUpClip)
};

/// Charges and stomps, and never flinches.
class SteelSlimeInstancedAnimationController : public InstancedAnimationController {
public:
  void PlayStartCharge() override { PlayAnimation(chargeStart); }
  void PlayStartChargeLoop() override { PlayAnimation(chargeLoop); }
  void PlayDashLoop() override { PlayAnimation(chargeEnd); }
  float PlayDashEnd() override { return PlayAnimation(chargeEnd); }
  void PlayStomp() { PlayAnimation(stompClip); }
  // A hit leaves the clip in play alone, so no flinch cuts a charge or a stomp short.
  void PlayHitAnimation() override {}

private:
  std::string chargeStart = "ChargeStart", chargeLoop = "ChargeLoop", chargeEnd = "ChargeEnd", stompClip = "Stomp";
  FIELDS(SteelSlimeInstancedAnimationController, chargeStart, chargeLoop, chargeEnd, stompClip)
};

/// Throws an axe.
class StrangerInstancedAnimationController : public InstancedAnimationController {
public:
  // Gives no length, so a caller has to time the throw by other means.
  void PlayThownAxeAnimation() { PlayAnimation(throwAxeClip); }

private:
  std::string throwAxeClip = "ThrowAxe";
  FIELDS(StrangerInstancedAnimationController, throwAxeClip)
};

}  // namespace Varnholt
