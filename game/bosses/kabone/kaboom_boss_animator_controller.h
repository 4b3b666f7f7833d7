/*
 * Turns the boss's moves into animator triggers, one trigger for each short method here, with the
 * trigger's name held in a string member.
 */
#pragma once
#include "game/combat/character/character_animator_control.h"

namespace Varnholt {

/// Leads KaBone's state machine, content/controllers/kabone.yaml.
class KaboomBossAnimatorController : public CharacterAnimatorControl {
public:
  void PlayRollingStart() { SetTrigger(RollingBomb_Start); }
  void PlayRollingAtk() { SetTrigger(RollingBomb_Atk); }
  void PlayKaboomStart() { SetTrigger(Kaboom_Start); }
  void PlayKaboomEnd() { SetTrigger(Kaboom_End); }

  void PlaySummonAnimation() override { SetTrigger(Summon); }
  void PlayJumpingAnimation() override { SetTrigger(JumpStart); }
  void PlayLandingAnimation() override { SetTrigger(JumpEnd); }
  float PlayIntroAnimation() override;
  float PlayRage() override;
  float PlayDeathAnimation(DeathType type) override;

private:
  // These texts must match the trigger names in the state machine. Member and text differ here,
  // Bomb against Boom, so renaming a member leaves the trigger as it was, while editing the text
  // changes which trigger is fired.
  std::string RollingBomb_Start = "RollingBoom_Start", RollingBomb_Atk = "RollingBoom_Atk";
  std::string Kaboom_Start = "Kaboom_Start", Kaboom_End = "Kaboom_End";
  std::string JumpStart = "JumpStart", JumpEnd = "JumpEnd", Summon = "Summon";
  FIELDS(KaboomBossAnimatorController, RollingBomb_Start, RollingBomb_Atk, Kaboom_Start, Kaboom_End, JumpStart, JumpEnd,
         Summon)
};

}  // namespace Varnholt
