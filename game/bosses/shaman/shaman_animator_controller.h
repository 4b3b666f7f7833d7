/*
 * Sets the triggers that move the shaman's state machine through his three special skills. Each
 * skill has a pair, one for its start and one for its end, whose names must match the state
 * machine's own.
 */
#pragma once
#include "game/combat/character/character_animator_control.h"

namespace Varnholt {

/// Leads the state machine content/controllers/shaman_boss.yaml.
class ShamanAnimatorController : public CharacterAnimatorControl {
public:
  void PlayHandOfDesertStart() { SetTrigger("HandOfDesertStart"); }
  void PlayHandOfDesertEnd() { SetTrigger("HandOfDesertEnd"); }
  void PlaySandTornadoStart() { SetTrigger("SandTornadoStart"); }
  void PlaySandTornadoEnd() { SetTrigger("SandTornadoEnd"); }
  void PlaySandIllusionStart() { SetTrigger("SandIllusionStart"); }
  void PlaySandIllusionEnd() { SetTrigger("SandIllusionEnd"); }

private:
  FIELDS(ShamanAnimatorController)
};

}  // namespace Varnholt
