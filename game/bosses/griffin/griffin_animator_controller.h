/*
 * Turns the griffin's moves into flags and triggers of its state machine. Flight and sleep are
 * flags, which hold until they are set back, while moves such as the air attack are triggers.
 * Kinetic wall and thunder wings share one pair of spell triggers.
 */
#pragma once
#include "game/combat/character/character_animator_control.h"

namespace Varnholt {

class GriffinAttackLogic;

/// Leads the griffin's state machine, content/controllers/griffin.yaml.
class GriffinAnimatorController : public CharacterAnimatorControl {
public:
  /// Its claws land at another moment then.
  void SetFlying(bool isFlying);
  void SetSleeping(bool isSleeping) { SetBool("Sleeping", isSleeping); }
  void PlayAppear() { SetTrigger("Appear"); }
  void PlayAirAttack() { SetTrigger("AirAttack"); }
  void PlayTakeFlight() { SetTrigger("TakeFlight"); }
  void PlaySpellStart() { SetTrigger("SpellStart"); }
  void PlaySpellEnd() { SetTrigger("SpellEnd"); }
  void PlayKineticWallStart() { PlaySpellStart(); }
  void PlayKineticWallEnd() { PlaySpellEnd(); }
  void PlayThunderWingsStart() { PlaySpellStart(); }
  void PlayThunderWingsEnd() { PlaySpellEnd(); }

  float PlayDeathAnimation(DeathType type) override;
  float PlayIntroAnimation() override;
  // Rage borrows the intro and its time, 1.5 seconds by default.
  float PlayRage() override { return PlayIntroAnimation(); }

private:
  Ref<GriffinAttackLogic> griffinAttackLogic;
  float timeIntroAnim = 1.5f, timeDeathAnim = 1.5f;  // seconds
  FIELDS(GriffinAnimatorController, griffinAttackLogic, timeIntroAnim, timeDeathAnim)
};

}  // namespace Varnholt
