/*
 * Drives a character's state machine by name, through triggers and one flag for blocking. The
 * shield methods answer IShieldHolderAnimator, so code that knows only that interface can use
 * them; strikes, boomerang and shield charge belong to this class alone. Where a number is
 * returned, it is what SetTrigger gave.
 */
#pragma once
#include "game/combat/character/character_animator_control.h"
#include "game/monsters/animation/shield_holder_animator.h"

namespace Varnholt {

/// The state machine of the master of sand.
class SandBladerAnimatorController : public CharacterAnimatorControl, public IShieldHolderAnimator {
public:
  // These names go to SetTrigger and SetBool as they stand, so they have to match the parameters
  // of the state machine letter for letter.
  static constexpr std::string_view TRIGGER_SHIELD_BLOCK_START = "ShieldBlockStart";
  static constexpr std::string_view TRIGGER_SHIELD_BLOCK_END = "ShieldBlockEnd";
  static constexpr std::string_view TRIGGER_HEAVY_STRIKE = "HeavyStrike";
  static constexpr std::string_view TRIGGER_SHIELD_BOOMERANG_START = "ShieldBoomerangStart";
  static constexpr std::string_view TRIGGER_SHIELD_BOOMERANG_END = "ShieldBoomerangEnd";
  static constexpr std::string_view TRIGGER_SAND_STRIKE = "SandStrike";
  static constexpr std::string_view TRIGGER_SHIELD_CHARGE_START = "ShieldChargeStart";
  static constexpr std::string_view TRIGGER_SHIELD_CHARGE_RUN = "ShieldChargeRun";
  static constexpr std::string_view TRIGGER_SHIELD_CHARGE_END = "ShieldChargeEnd";
  static constexpr std::string_view TRIGGER_SHIELD_BREAK_START = "ShieldBreakStart";
  static constexpr std::string_view TRIGGER_SHIELD_BREAK_END = "ShieldBreakEnd";
  // A flag and not a trigger: it holds until SetBlocking changes it.
  static constexpr std::string_view BOOL_IS_BLOCKING = "IsBlocking";

  void PlayHeavyStrike() { SetTrigger(TRIGGER_HEAVY_STRIKE); }
  void PlayShieldBoomerangStart() { SetTrigger(TRIGGER_SHIELD_BOOMERANG_START); }
  void PlayShieldBoomerangEnd() { SetTrigger(TRIGGER_SHIELD_BOOMERANG_END); }
  void PlaySandStrike() { SetTrigger(TRIGGER_SAND_STRIKE); }
  void PlayShieldChargeStart() { SetTrigger(TRIGGER_SHIELD_CHARGE_START); }
  void PlayShieldChargeRun() { SetTrigger(TRIGGER_SHIELD_CHARGE_RUN); }
  void PlayShieldChargeEnd() { SetTrigger(TRIGGER_SHIELD_CHARGE_END); }

  void PlayShieldBlockStart() override { SetTrigger(TRIGGER_SHIELD_BLOCK_START); }
  void SetBlocking(bool isBlocking) override { SetBool(BOOL_IS_BLOCKING, isBlocking); }
  // Doesn't clear IsBlocking, which takes a call to SetBlocking. PlayShieldBreakStart, by
  // contrast, clears it by itself.
  float PlayShieldBlockEnd() override { return SetTrigger(TRIGGER_SHIELD_BLOCK_END); }
  void PlayShieldBreakStart() override;
  float PlayShieldBreakEnd() override { return SetTrigger(TRIGGER_SHIELD_BREAK_END); }

private:
  FIELDS(SandBladerAnimatorController)
};

}  // namespace Varnholt
